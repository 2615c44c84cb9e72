namespace Engine;

/// <summary>
/// Uses a world the way a player does, for tests and tools: events go in where the window puts them, and frames pass
/// between them. <c>world.Tap(button); world.Type(field, "林晚");</c>
/// </summary>
public static class Gestures
{
    /// <summary>Clicks the middle of something.</summary>
    /// <exception cref="InvalidOperationException">The click would go to something else, since it is hidden, covered or scrolled away.</exception>
    public static void Tap(this World world, Component widget)
    {
        var middle = Middle(widget);
        var found = world.System<InputRouter>().Find(middle);
        if (!InputRouter.AnswersFor(found, widget.Owner))
            throw new InvalidOperationException($"{widget.Owner.Path} can't be tapped: {found?.Path ?? "nothing"} lies at its middle");
        world.Tap(middle);
    }

    /// <summary>Clicks a point of the window, in pixels from its bottom left.</summary>
    public static void Tap(this World world, Vector2 pixels)
    {
        world.Press(pixels);
        world.Release(pixels);
    }

    public static void Press(this World world, Vector2 pixels) => world.Do(new(InputKind.PointerDown) { Position = pixels });

    public static void MoveTo(this World world, Vector2 pixels) => world.Do(new(InputKind.PointerMove) { Position = pixels });

    public static void Release(this World world, Vector2 pixels) => world.Do(new(InputKind.PointerUp) { Position = pixels });

    /// <summary>Drags what lies at a point by so many pixels, in a few steps, and lets it go there.</summary>
    public static void Drag(this World world, Vector2 from, Vector2 by)
    {
        const int Steps = 4;
        world.Press(from);
        for (var i = 1; i <= Steps; i++)
            world.MoveTo(from + by * (i / (float)Steps));
        world.Release(from + by);
    }

    public static void Drag(this World world, Component widget, Vector2 by) => world.Drag(Middle(widget), by);

    public static void Drag(this World world, Component widget, Component onto) =>
        world.Drag(widget, Middle(onto) - Middle(widget));

    public static void Scroll(this World world, Component widget, float notches)
    {
        world.MoveTo(Middle(widget));
        world.Do(new(InputKind.Wheel) { Wheel = new(0, notches) });
    }

    /// <summary>Taps a field and writes at its caret.</summary>
    public static void Type(this World world, TextField field, string text)
    {
        if (!field.IsFocused)
            world.Tap(field);
        world.Do(new(InputKind.Text) { Text = text });
    }

    public static void Tap(this World world, Key key, params ReadOnlySpan<Key> held)
    {
        foreach (var other in held)
            world.Input.Post(new(InputKind.KeyDown) { Key = other });
        world.Input.Post(new(InputKind.KeyDown) { Key = key });
        world.Input.Post(new(InputKind.KeyUp) { Key = key });
        foreach (var other in held)
            world.Input.Post(new(InputKind.KeyUp) { Key = other });
        world.Step();
    }

    /// <summary>The middle of something on a canvas, in pixels of the window.</summary>
    private static Vector2 Middle(Component widget)
    {
        var canvas = widget.Owner.GetAbove<Canvas>()
            ?? throw new ArgumentException($"{widget.Owner.Path} is on no canvas", nameof(widget));
        return canvas.ToPixels(widget.Rect.WorldRect.Center);
    }

    private static void Do(this World world, in InputEvent happened)
    {
        world.Input.Post(happened);
        world.Step();
    }
}

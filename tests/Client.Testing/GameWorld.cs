namespace Client.Testing;

/// <summary>A world with the game's content, stepped by hand.</summary>
public class GameWorld : IDisposable
{
    public GameWorld() : this(new()) => World.OpenPackedContent();

    protected GameWorld(World world) => World = world;

    public World World { get; }

    /// <summary>Texts that a player sees beyond their place, or beyond the screen.</summary>
    public IEnumerable<string> Misfits => World.Scenes.All<Label>().Where(IsMisfit).Select(label => $"{label.Owner.Path}: {label.Text}");

    /// <summary>Lets so many seconds of the game pass, which takes far less.</summary>
    public void Wait(float seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 60f)
            Step();
    }

    public virtual void Dispose()
    {
        World.Dispose();
        // Nobody of this world listens in the next one.
        GameEventManager.Instance.Clear();
        GC.SuppressFinalize(this);
    }

    private static bool IsMisfit(Label label)
    {
        // Fields and scroll views move what is larger than they are.
        if (!label.IsActive || label.Text.Length == 0 || label.Owner.GetAbove<TextField>() is not null)
            return false;
        var (text, place) = (label.TextSize, label.Rect.Size);
        var isOneLine = text.y <= label.Style.Size * label.Style.LineHeight + 1;
        return text.x > place.x + 1
            || (text.y > place.y + 1 && !isOneLine)
            || (label.Owner.GetAbove<ScrollView>() is null && !IsOnScreen(label.Rect));
    }

    private static bool IsOnScreen(RectTransform it)
    {
        var (place, screen) = (it.WorldRect, it.Owner.GetAbove<Canvas>()!.Root.Rect.WorldRect);
        return place.x >= screen.x && place.y >= screen.y && place.Right <= screen.Right && place.Top <= screen.Top;
    }

    protected virtual void Step() => World.Step();
}

namespace Engine;

/// <summary>
/// What the player does. The window, or a test, posts events; they count from the next frame on, for that whole frame.
/// </summary>
public sealed class Input
{
    private List<InputEvent> posted = [], now = [];
    private readonly HashSet<Key> keys = [];
    private readonly HashSet<int> buttons = [];
    private readonly SortedDictionary<int, Vector2> touches = [];

    /// <summary>This frame's events in order.</summary>
    public IReadOnlyList<InputEvent> Events => now;

    public Vector2 PointerPosition { get; private set; }

    /// <summary>How far the pointer moved since the last frame, in pixels.</summary>
    public Vector2 PointerDelta { get; private set; }

    public Vector2 Wheel { get; private set; }

    /// <summary>The fingers on the screen by their numbers.</summary>
    public IReadOnlyDictionary<int, Vector2> Touches => touches;

    /// <summary>
    /// Where text is being typed, in pixels; null while no field wants text. The window opens its input method there.
    /// </summary>
    public Rect? TextArea { get; set; }

    public Clipboard Clipboard { get; set; } = new();

    public void Post(in InputEvent happened) => posted.Add(happened);

    public bool IsDown(int button) => buttons.Contains(button);
    public bool IsDown(Key key) => keys.Contains(key);

    public bool WasPressed(int button) => Happened(InputKind.PointerDown, button);
    public bool WasReleased(int button) => Happened(InputKind.PointerUp, button);
    public bool WasPressed(Key key) => Happened(InputKind.KeyDown, key);
    public bool WasReleased(Key key) => Happened(InputKind.KeyUp, key);

    /// <summary>-1 to 1 from the arrow keys and WASD.</summary>
    public Vector2 Direction => new(
        Pull(Key.Right, Key.D) - Pull(Key.Left, Key.A),
        Pull(Key.Up, Key.W) - Pull(Key.Down, Key.S));

    /// <summary>The window lost the focus: nothing is held any more, and nobody will tell when it was let go.</summary>
    public void ReleaseAll()
    {
        foreach (var key in keys)
            Post(new InputEvent(InputKind.KeyUp) { Key = key });
        foreach (var button in buttons)
            Post(new InputEvent(InputKind.PointerUp) { Button = button, Position = PointerPosition });
    }

    internal void BeginFrame()
    {
        (posted, now) = (now, posted);
        posted.Clear();
        PointerDelta = default;
        Wheel = default;
        foreach (var happened in now)
            Take(happened);
    }

    private void Take(in InputEvent happened)
    {
        switch (happened.Kind)
        {
            case InputKind.KeyDown:
                keys.Add(happened.Key);
                break;
            case InputKind.KeyUp:
                keys.Remove(happened.Key);
                break;
            case InputKind.Wheel:
                Wheel += happened.Wheel;
                break;
            case InputKind.PointerMove or InputKind.PointerDown or InputKind.PointerUp:
                if (happened.Pointer == 0)
                    PointerDelta += happened.Position - PointerPosition;
                PointerPosition = happened.Position;
                if (happened.Kind == InputKind.PointerDown)
                    buttons.Add(happened.Button);
                else if (happened.Kind == InputKind.PointerUp)
                    buttons.Remove(happened.Button);
                if (happened.Pointer != 0)
                    Touch(happened);
                break;
        }
    }

    private void Touch(in InputEvent happened)
    {
        if (happened.Kind == InputKind.PointerUp)
            touches.Remove(happened.Pointer);
        else
            touches[happened.Pointer] = happened.Position;
    }

    private bool Happened(InputKind kind, int button)
    {
        foreach (var happened in now)
        {
            if (happened.Kind == kind && happened.Button == button)
                return true;
        }
        return false;
    }

    private bool Happened(InputKind kind, Key key)
    {
        foreach (var happened in now)
        {
            if (happened.Kind == kind && happened.Key == key && !happened.IsRepeat)
                return true;
        }
        return false;
    }

    private int Pull(Key one, Key other) => keys.Contains(one) || keys.Contains(other) ? 1 : 0;
}

public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    Space, Enter, Escape, Tab, Backspace, Delete, Insert,
    Shift, Control, Alt,
    Minus, Equals, Comma, Period, Slash, Semicolon, Quote, Backquote, LeftBracket, RightBracket, Backslash,
}

/// <summary>One thing that a device did. Points are pixels with the origin at the bottom left of the window.</summary>
public readonly record struct InputEvent(InputKind Kind)
{
    public Vector2 Position { get; init; }

    /// <summary>How far the wheel turned, in notches; up and right are positive.</summary>
    public Vector2 Wheel { get; init; }

    /// <summary>0 is the primary button, 1 the secondary, 2 the middle one.</summary>
    public int Button { get; init; }

    /// <summary>0 is the mouse, a finger has a number of its own while it touches.</summary>
    public int Pointer { get; init; }

    public Key Key { get; init; }

    /// <summary>A key that repeats because it is held.</summary>
    public bool IsRepeat { get; init; }

    public string Text { get; init; } = "";
}

public enum InputKind
{
    PointerMove,
    PointerDown,
    PointerUp,
    Wheel,
    KeyDown,
    KeyUp,
    /// <summary>Finished text from the keyboard or an input method.</summary>
    Text,
    /// <summary>Text that an input method is still composing.</summary>
    Composing,
}

/// <summary>What was copied, to be pasted: here within the game, with a window the whole system's.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}

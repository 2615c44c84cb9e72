namespace Engine;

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

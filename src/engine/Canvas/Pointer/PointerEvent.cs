namespace Engine;

/// <summary>What a pointer, mouse or finger, did to an object.</summary>
/// <param name="Position">In pixels from the bottom left of the window.</param>
/// <param name="Delta">How far it moved since its last event, in pixels.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta)
{
    /// <summary>Where the button went down, or where the pointer is while none is held.</summary>
    public Vector2 PressPosition { get; init; }

    /// <summary>0 is the primary button, and a finger.</summary>
    public int Button { get; init; }

    /// <summary>0 is the mouse, fingers have numbers of their own.</summary>
    public int Pointer { get; init; }

    /// <summary>The frontmost object under the pointer.</summary>
    public SceneObject? Target { get; init; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? Dragged { get; init; }

    /// <summary>In notches, up and right are positive.</summary>
    public Vector2 Wheel { get; init; }

    /// <summary>How many clicks came in quick succession, this one included.</summary>
    public int Clicks { get; init; }
}

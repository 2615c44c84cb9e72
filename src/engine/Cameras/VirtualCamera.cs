namespace Engine;

/// <summary>
/// A way to look at the world. Of all that are active, the <see cref="CameraBrain"/> of the main camera shows the one with
/// the highest priority, and of equals the one that was activated last.
/// </summary>
public sealed class VirtualCamera : Component
{
    public int Priority { get; set; } = 10;

    /// <summary>What it keeps its place to; without it, it stays where its object stands.</summary>
    public Transform? Follow { get; set; }

    /// <summary>The camera's place seen from whom it follows: +z is before him, +y above.</summary>
    public Vector3 FollowOffset { get; set; } = new(0, 0, -10);

    /// <summary>The offset turns with what it follows, about the vertical axis alone.</summary>
    public bool FollowsTurn { get; set; } = true;

    /// <summary>Degrees that the offset is turned further around what it follows.</summary>
    public float Heading { get; set; }

    /// <summary>What it looks at; without it, it looks where its object does.</summary>
    public Transform? LookAt { get; set; }

    /// <summary>The point that it looks at, as that object sees it.</summary>
    public Vector3 LookAtOffset { get; set; }

    public float FieldOfView { get; set; } = 60;

    /// <summary>The shape that the camera never leaves.</summary>
    public Collider? Bounds { get; set; }

    /// <summary>Rises with each activation.</summary>
    internal int Age { get; private set; }

    protected internal override void OnEnabled()
    {
        var cameras = World.System<VirtualCameras>();
        cameras.All.Add(this);
        Age = ++cameras.Activations;
    }

    internal void Settle()
    {
        if (Follow is { Owner.Destroyed: false } followed)
        {
            var ahead = followed.Forward;
            var heading = Heading + (FollowsTurn ? MathF.Atan2(ahead.x, ahead.z) * 180 / MathF.PI : 0);
            Transform.Position = followed.Position + Quaternion.AngleAxis(heading, Vector3.Up) * FollowOffset;
        }
        if (Bounds.Alive() is { } bounds)
            Transform.Position = bounds.Confine(Transform.Position);
        if (LookAt is { Owner.Destroyed: false } seen)
            Transform.LookAt(seen.ToWorld(LookAtOffset));
    }
}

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

/// <summary>Lets its camera show the scene as the virtual cameras see it, and leads from one to the next.</summary>
public sealed class CameraBrain : Component
{
    private (Vector3 Position, Quaternion Rotation, float FieldOfView) from;
    private float passed;
    private CameraBlend blend;

    /// <summary>For every change of the camera. It may still be set in the frame of the change.</summary>
    public CameraBlend DefaultBlend { get; set; } = new(BlendStyle.EaseInOut, 1);

    /// <summary>Shown instead of all others for as long as it is active.</summary>
    public VirtualCamera? Solo { get; set; }

    public VirtualCamera? ActiveCamera { get; private set; }

    public bool IsBlending => passed < blend.Seconds;

    protected internal override void OnEnabled() => World.System<VirtualCameras>().Brains.Add(this);

    internal void Show()
    {
        if (Choose() is not { } next)
            return;
        var lens = Get<Camera>();
        if (next != ActiveCamera)
        {
            blend = ActiveCamera is null || DefaultBlend.Style == BlendStyle.Cut ? default : DefaultBlend;
            from = (Transform.Position, Transform.Rotation, lens?.FieldOfView ?? 0);
            passed = 0;
            ActiveCamera = next;
        }
        else
        {
            passed += Time.Delta;
        }
        var share = IsBlending ? blend.At(passed / blend.Seconds) : 1;
        Transform.Position = Vector3.Lerp(from.Position, next.Transform.Position, share);
        Transform.Rotation = Quaternion.Slerp(from.Rotation, next.Transform.Rotation, share);
        lens?.FieldOfView = from.FieldOfView + (next.FieldOfView - from.FieldOfView) * share;
    }

    private VirtualCamera? Choose()
    {
        if (Solo is { IsActive: true })
            return Solo;
        VirtualCamera? best = null;
        foreach (var camera in World.System<VirtualCameras>().All.Items)
        {
            if (camera.IsActive && (best is null || (camera.Priority, camera.Age).CompareTo((best.Priority, best.Age)) > 0))
                best = camera;
        }
        return best;
    }
}

public record struct CameraBlend(BlendStyle Style, float Seconds)
{
    /// <summary>The share of the new view at a share of the time, for <see cref="BlendStyle.Custom"/>.</summary>
    public Ease Curve { get; set; }

    internal readonly float At(float t) => Style switch
    {
        BlendStyle.EaseInOut => Ease.InOut.At(t),
        BlendStyle.EaseIn => Ease.In.At(t),
        BlendStyle.EaseOut => Ease.Out.At(t),
        BlendStyle.HardIn => t * t * t * t,
        BlendStyle.HardOut => Ease.Snap.At(t),
        BlendStyle.Custom => Curve.At(t),
        _ => t,
    };
}

/// <summary>How one camera's view becomes another's.</summary>
public enum BlendStyle
{
    Cut = 0,
    EaseInOut = 1,
    EaseIn = 2,
    EaseOut = 3,
    HardIn = 4,
    HardOut = 5,
    Linear = 6,
    /// <summary>By <see cref="CameraBlend.Curve"/>.</summary>
    Custom = 7,
}

/// <summary>Places the virtual cameras after everything has moved, then what shows them.</summary>
internal sealed class VirtualCameras : WorldSystem
{
    internal readonly ActiveList<VirtualCamera> All = new();
    internal readonly ActiveList<CameraBrain> Brains = new();
    internal int Activations;

    public override Stage Stage => Stage.Cameras;

    public override void Step()
    {
        All.Each(static camera => ((VirtualCamera)camera).Settle());
        Brains.Each(static brain => ((CameraBrain)brain).Show());
    }
}

namespace Engine;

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

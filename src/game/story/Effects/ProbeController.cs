namespace Scripts.GameMap;

/// <summary>Keeps the camera of this object where still water would see the viewer: its picture is what the water mirrors.</summary>
public sealed class ProbeController : Component
{
    protected override void OnLateUpdate()
    {
        if (Camera.Main?.Transform is not { } viewer)
            return;
        Transform.Position = Mirrored(viewer.Position);
        Transform.Rotation = Quaternion.LookRotation(Mirrored(viewer.Forward));
    }

    private static Vector3 Mirrored(Vector3 point) => point with { y = -point.y };
}

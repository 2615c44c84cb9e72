namespace QinglanValley;

/// <summary>An area in which dragging turns the camera around the role that it looks at.</summary>
public sealed class CameraRotate : Component, IDragHandler
{
    private const float DegreesPerPixel = 0.2f;

    /// <summary>The scene's camera for roles, once <see cref="Init"/> has found it.</summary>
    [NotAuthored]
    public VirtualCamera? Camera { get; private set; }

    /// <summary>Before that, dragging does nothing.</summary>
    public void Init() => Camera = World.Scenes.Find("RoleCamera")?.Get<VirtualCamera>();

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (Camera.Alive() is { } camera)
            camera.Heading += e.Delta.x * DegreesPerPixel;
    }
}

namespace Scripts.GameMap;

/// <summary>The part of the screen that turns the view while it is dragged. A tap points at a place of the map.</summary>
public sealed class TouchPad : CanvasComponent, IDragHandler, IClickHandler
{
    /// <summary>The last movement of the drag, as part of the screen; nothing once it has ended.</summary>
    public Vector2 TouchDir { get; private set; }

    /// <summary>In pixels from the bottom left of the window.</summary>
    public event Action<Vector2>? Tapped;

    void IDragHandler.OnDrag(PointerEvent e) => TouchDir = new(e.Delta.x / World.Screen.Width, e.Delta.y / World.Screen.Height);
    void IDragHandler.OnEndDrag(PointerEvent e) => TouchDir = default;
    void IClickHandler.OnClick(PointerEvent e) => Tapped?.Invoke(e.Position);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TouchDir = default;
    }
}

namespace Engine;

/// <summary>A stick on the screen that is pushed with a finger or the mouse, and jumps back when it is let go.</summary>
public sealed class Joystick : CanvasComponent, IPressHandler, IDragHandler
{
    /// <summary>How far it can be pushed from the middle of this rectangle.</summary>
    public float Reach { get; set; } = 90;

    /// <summary>Shows where it is.</summary>
    public RectTransform? Knob { get; set; }

    /// <summary>Where it is pushed, up to length 1.</summary>
    public Vector2 Direction { get; private set; }

    public float Horizontal => Direction.x;
    public float Vertical => Direction.y;

    bool IDragHandler.DragsAtOnce => true;

    public void Reset() => Push(default);

    void IPressHandler.OnPress(PointerEvent e) => Follow(e);
    void IPressHandler.OnRelease(PointerEvent e) => Reset();
    void IDragHandler.OnDrag(PointerEvent e) => Follow(e);
    void IDragHandler.OnEndDrag(PointerEvent e) => Reset();

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Reset();
    }

    private void Follow(PointerEvent e)
    {
        var way = (Canvas.PointIn(Rect, e.Position) - Rect.Local.Center) / MathF.Max(1, Reach);
        Push(way.Length > 1 ? way.Normalized : way);
    }

    private void Push(Vector2 direction)
    {
        Direction = direction;
        Knob?.AnchoredPosition = direction * Reach;
    }
}

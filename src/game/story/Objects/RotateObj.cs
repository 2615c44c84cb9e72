/*
 * Turns the object by the latest drag movement. OnDrag stores the axes, and OnUpdate applies them
 * with tempSpeed, which is held at speed during the drag and runs down to zero after OnEndDrag. A
 * new press stops the turning.
 */
namespace Scripts.GameMap;

/// <summary>Turns when it is dragged, and for a moment after that.</summary>
public sealed class RotateObj : Component, IPressHandler, IDragHandler
{
    private float tempSpeed, axisX, axisY, cXY = 1;
    private bool onDrag;

    public float speed = 6;

    void IPressHandler.OnPress(PointerEvent e) => (axisX, axisY, tempSpeed) = (0, 0, 0);

    void IDragHandler.OnDrag(PointerEvent e)
    {
        onDrag = true;
        (axisX, axisY) = (-e.Delta.x / 20, e.Delta.y / 20);
        // Divides the slowing down in OnUpdate, so a movement of no length has to become 1.
        cXY = new Vector2(axisX, axisY).Length is > 0 and var length ? length : 1;
    }

    void IDragHandler.OnEndDrag(PointerEvent e) => onDrag = false;

    protected override void OnUpdate()
    {
        // After release, a speed of 6 with a cXY of 1 loses 12 a second and ends in half a second;
        // a cXY of 2 doubles that.
        if (onDrag)
            tempSpeed = speed;
        else if (tempSpeed > 0)
            tempSpeed = MathF.Max(0, tempSpeed - 2 * speed * Time.Delta / cXY);
        if (tempSpeed > 0)
            Transform.Rotation = Quaternion.FromEuler(axisY * tempSpeed, axisX * tempSpeed, 0) * Transform.Rotation;
    }
}

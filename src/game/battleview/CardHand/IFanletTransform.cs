namespace Tools.UI.Card;

/// <summary>How a card moves. Speeds are those of <see cref="FanletParameters"/>.</summary>
public interface IFanletTransform
{
    UiMotionBaseCard Movement { get; }
    UiMotionBaseCard Rotation { get; }
    UiMotionBaseCard Scale { get; }

    /// <summary>Over the screen. How near the card lies to the viewer follows from its place among its siblings.</summary>
    void MoveTo(Vector3 position, float speed, float delay = 0) => Movement.Execute(position, speed, delay);

    /// <summary>To or from the viewer as well.</summary>
    void MoveToWithZ(Vector3 position, float speed, float delay = 0) => Movement.Execute(position, speed, delay, withZ: true);

    void RotateTo(Vector3 euler, float speed) => Rotation.Execute(euler, speed);
    void ScaleTo(Vector3 scale, float speed, float delay = 0) => Scale.Execute(scale, speed, delay);
}

namespace QinglanValley;

/// <summary>Unfolds from a line, and swings a little.</summary>
public sealed class AutoScaledInTransform : Component
{
    public float m_Duration = 0.7f;

    protected override void OnStart()
    {
        var height = Transform.LocalScale.y;
        Transform.SetLocalScaleY(0);
        _ = Transform.ScaleYTo(height, m_Duration).With(Ease.OutElastic);
    }
}

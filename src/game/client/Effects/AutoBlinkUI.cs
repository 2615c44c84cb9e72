namespace QinglanValley;

/// <summary>Comes and goes, again and again.</summary>
public sealed class AutoBlinkUI : Component
{
    public float m_Speed = 1;

    private CanvasGroup group = null!;

    protected override void OnStart() => group = Owner.GetOrAdd<CanvasGroup>();

    protected override void OnUpdate() => group.Alpha = MathF.Abs(MathF.Sin((float)Time.Now * m_Speed));
}

namespace QinglanValley;

/// <summary>Fades in when it first appears.</summary>
public sealed class AutoFadeInPanel : Component
{
    public float m_Duration = 0.5f;

    protected override void OnStart()
    {
        var group = Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, m_Duration);
    }
}

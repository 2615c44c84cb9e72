namespace QinglanValley;

/// <summary>Comes to its place from above, or from the right, while it fades in.</summary>
public sealed class AutoMoveFadeIn : Component
{
    public float m_Duration = 0.5f;
    public float m_Delay = 0.1f;
    public float m_MoveDistance = 100;

    /// <summary>When it first appears.</summary>
    public bool m_AutoFadeIn = true;

    /// <summary>From above.</summary>
    public bool m_MoveUp = true;

    public void BeginFadeIn()
    {
        var group = Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, m_Duration).After(m_Delay);
        if (!Owner.IsRectangle)
            return;
        var place = Rect.AnchoredPosition;
        Rect.AnchoredPosition += m_MoveUp ? new Vector2(0, m_MoveDistance) : new Vector2(m_MoveDistance, 0);
        _ = Rect.AnchoredMoveTo(place, m_Duration).After(m_Delay);
    }

    protected override void OnStart()
    {
        if (m_AutoFadeIn)
            BeginFadeIn();
    }
}

namespace QinglanValley;

/// <summary>Lets its children appear one after another. A list that was filled again calls <see cref="BeginFadeIn"/>.</summary>
public sealed class FadeInChildrenHelper : Component
{
    /// <summary>Later children come together with this one: nobody waits for the end of a long list.</summary>
    private const int LastStep = 15;

    /// <summary>From one child to the next.</summary>
    public float m_Delay = 0.1f;

    public float m_Duration = 0.5f;

    /// <summary>The children fade in by themselves when it first appears.</summary>
    public bool m_AutoFadeIn = true;

    public void BeginFadeIn()
    {
        var step = 0;
        foreach (var child in Transform.Children)
        {
            // In long lists most of them are out of sight.
            if (!child.Owner.Active)
                continue;
            var group = child.Owner.GetOrAdd<CanvasGroup>();
            group.Alpha = 0;
            _ = group.FadeTo(1, m_Duration).After(m_Delay * Math.Min(step++, LastStep));
        }
    }

    protected override void OnStart()
    {
        if (m_AutoFadeIn)
            BeginFadeIn();
    }
}

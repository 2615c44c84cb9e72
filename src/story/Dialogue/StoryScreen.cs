namespace Scripts.GameMap;

/// <summary>Lets a map go black, and light again.</summary>
public sealed class StoryScreen : Component
{
    public Image m_Screen = null!;

    /// <summary>It stays black until <see cref="LightScreen"/>.</summary>
    public void BlackScreen(float duration, Action? finishCallback)
    {
        m_Screen.Owner.Active = true;
        m_Screen.Color = m_Screen.Color.WithAlpha(0);
        _ = m_Screen.FadeTo(1, duration).Then(() => finishCallback?.Invoke());
    }

    public void LightScreen(float duration, Action? finishCallback) => _ = m_Screen.FadeTo(0, duration).Then(() =>
    {
        m_Screen.Owner.Active = false;
        finishCallback?.Invoke();
    });
}

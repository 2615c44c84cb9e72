namespace Scripts.GameMap;

/// <summary>Lets a map go black, and light again.</summary>
public sealed class StoryScreen : Component
{
    public Image m_Screen = null!;

    /// <summary>Darkens the screen, which stays black until <see cref="LightScreen"/>.</summary>
    /// <param name="finishCallback">Called in any case, also when another fade has taken the place of this one.</param>
    public void BlackScreen(float duration, Action? finishCallback)
    {
        m_Screen.Owner.Active = true;
        m_Screen.Color = m_Screen.Color.WithAlpha(0);
        Fade(1, duration, finishCallback).Forget();
    }

    /// <inheritdoc cref="BlackScreen"/>
    public void LightScreen(float duration, Action? finishCallback) => Fade(0, duration, finishCallback).Forget();

    private async Task Fade(float alpha, float duration, Action? finishCallback)
    {
        if (await m_Screen.FadeTo(alpha, duration) && alpha == 0)
            m_Screen.Owner.Active = false;
        finishCallback?.Invoke();
    }
}

namespace Scripts.GameMap;

/// <summary>Lets a map go black, and light again.</summary>
public sealed class StoryScreen : Component
{
    public Image m_Screen = null!;

    public bool IsDark => m_Screen is { Owner.Active: true, Color.a: > 0.5f };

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

/// <summary>One picture of a story over the scene.</summary>
public sealed class ShowImagePanelUI : UIWindow
{
    public Image Image = null!;

    /// <summary>The picture fades, not the window.</summary>
    public override bool HasOwnMotion => true;

    /// <param name="position">From the middle of the screen.</param>
    public void ShowImage(Sprite image, Vector2Int position, float duration)
    {
        Image.Sprite = image;
        Image.SetNativeSize();
        Image.Rect.LocalPosition = new(position.x, position.y, 0);
        Image.Color = Image.Color.WithAlpha(0);
        _ = Image.FadeTo(1, duration);
    }

    /// <summary>Fades the picture out, then closes the window.</summary>
    public void HideImage(float duration) => _ = Image.FadeTo(0, duration).Then(Close);
}

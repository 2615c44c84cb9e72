namespace QinglanValley;

/// <summary>A picture behind a story that is told over the windows.</summary>
public sealed class AVGBackground : UIWindow
{
    private const string Pictures = "Assets/BuildSource/AVGBackground/";
    private const float FadeSeconds = 0.5f;

    public Image m_Background = null!;

    public override bool IsFullScreen => true;
    public override bool HasOwnMotion => true;

    /// <summary>The picture comes out of the dark, also when there was another one before.</summary>
    /// <param name="black">How bright it gets: 0 stays black, 1 is the picture as it is.</param>
    public void Show(string background, float black)
    {
        m_Background.Sprite = UIManager.LoadAsset<Sprite>($"{Pictures}{background}.png");
        m_Background.Color = Color.Black;
        _ = m_Background.ColorTo(new(black, black, black), FadeSeconds);
    }
}

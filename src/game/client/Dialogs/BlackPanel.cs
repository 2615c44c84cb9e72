namespace QinglanValley;

/// <summary>Turns the screen black, and light again.</summary>
public sealed class BlackPanel : UIWindow
{
    public Image m_BlackBG = null!;

    public override bool IsFullScreen => true;
    public override bool HasOwnMotion => true;

    /// <param name="isLight">What lies behind appears again.</param>
    /// <param name="seconds">How long it takes.</param>
    public async Task DoChangeScreen(bool isLight, float seconds) => await m_BlackBG.FadeTo(isLight ? 0 : 1, seconds).With(Ease.Linear);
}

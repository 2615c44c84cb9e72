namespace QinglanValley;

/// <summary>A short message that goes by itself.</summary>
public sealed class PopInfo : UIWindow
{
    public Label m_Content = null!;

    /// <summary>Brings it in, and takes it away at its end.</summary>
    public ClipPlayer m_Animation = null!;

    private bool isShown;

    public override bool AllowMultiInstance => true;
    public override UIWindowType GetWindowType => UIWindowType.WindowTop;
    public override bool HasOwnMotion => true;

    public void Show(string text)
    {
        m_Content.Text = text;
        m_Animation.Play();
        isShown = true;
    }

    protected override void OnHidden()
    {
        isShown = false;
        m_Animation.Stop();
    }

    protected override void OnUpdate()
    {
        if (isShown && !m_Animation.IsPlaying)
            Close();
    }
}

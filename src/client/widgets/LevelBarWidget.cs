namespace QinglanValley;

/// <summary>The player's level and the way to the next one. A click opens the details.</summary>
public sealed class LevelBarWidget : UIWindowWidget
{
    public Label m_LevelText = null!;
    public Image m_LevelBar = null!;
    public Label m_DetailText = null!;
    public Button m_ClosePanelButton = null!;
    public SceneObject m_DetailPanelObj = null!;

    private float fullWidth;

    /// <param name="share">How much of the way is done, 0 to 1.</param>
    public void Show(int level, float share)
    {
        m_LevelText.Text = $"青岚谷等级:{level}";
        m_LevelBar.Rect.Width = fullWidth * share;
    }

    public void OnClick() => m_DetailPanelObj.Active = !m_DetailPanelObj.Active;

    protected override void OnSpawn()
    {
        fullWidth = m_LevelBar.Rect.Width;
        m_ClosePanelButton.Clicked = () => m_DetailPanelObj.Active = false;
    }
}

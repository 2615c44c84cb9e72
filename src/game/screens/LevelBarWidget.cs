namespace QinglanValley;

/// <summary>The player's level and the way to the next one, as they are until the window closes. A click opens the details.</summary>
public sealed class LevelBarWidget : UIWindowWidget
{
    public Label m_LevelText = null!;
    public Image m_LevelBar = null!;
    public Label m_DetailText = null!;
    public Button m_ClosePanelButton = null!;
    public SceneObject m_DetailPanelObj = null!;

    /// <summary>On the bar: how far the player has come.</summary>
    public Label ProgressText { get; set; } = null!;

    private GameData? data;
    private float fullWidth;

    /// <param name="done">Experience since the last level.</param>
    /// <param name="needed">From there to the next; 0 on the last level.</param>
    public void Show(int level, int done, int needed)
    {
        m_LevelText.Text = $"青岚谷等级:{level}";
        ProgressText.Text = needed > 0 ? $"{done}/{needed}" : "";
        m_DetailText.Text = needed > 0 ? $"升级卡牌能得到经验\n再得{needed - done}点升到{level + 1}级" : "已满级";
        _ = Tween.To(m_LevelBar.Rect, static bar => bar.Width, static (bar, width) => bar.Width = width, needed > 0 ? fullWidth * done / needed : fullWidth, 0.4f);
    }

    /// <summary>Moves the level behind the name that stands before it.</summary>
    public void MakeRoomFor(Label name)
    {
        const float Gap = 12;
        var level = (RectTransform)m_LevelText.Transform.Parent!;
        var covered = name.Rect.WorldRect.x + name.TextSize.x + Gap - level.WorldRect.x;
        level.AnchoredPosition += new Vector2(Math.Max(0, covered), 0);
    }

    public void OnClick() => m_DetailPanelObj.Active = !m_DetailPanelObj.Active;

    public void Refresh()
    {
        if (data is null)
            return;
        var reached = PlayerUpgrade.GetByLevel(data.Level)?.totalExp ?? 0;
        Show(data.Level, data.Exp - reached, PlayerUpgrade.GetByLevel(data.Level + 1) is { } next ? next.totalExp - reached : 0);
    }

    protected override void OnSpawn()
    {
        fullWidth = m_LevelBar.Rect.Width;
        m_ClosePanelButton.Clicked = () => m_DetailPanelObj.Active = false;
        data = GameHostApiCtrl.Current?.Root;
        data?.RegisterChangedEvent(nameof(GameData.Exp), OnChanged);
        Refresh();
    }

    protected override void OnDespawn() => data?.UnRegisterChangedEvent(nameof(GameData.Exp), OnChanged);

    private void OnChanged(Saveable source, string attribute, object? value) => Refresh();
}

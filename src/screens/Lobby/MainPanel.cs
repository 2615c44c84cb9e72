namespace QinglanValley;

/// <summary>The lobby: the ways to everything that the game offers, the player's level and money, and a chat.</summary>
public sealed class MainPanel : UIWindow
{
    public Button m_RoleInfoButton = null!;
    public Button m_DeckButton = null!;
    public Button m_SynchroOrbButton = null!;
    public Button m_EquipButton = null!;
    public Button m_InfiniteTowerButton = null!;
    public Button m_RecordButton = null!;
    public Button m_RoleButton = null!;
    public Button m_PrayButton = null!;
    public Button m_FarmButton = null!;
    public Button m_GuideButton = null!;
    public Button m_LeitaiButton = null!;
    public Button m_DailyTaskButton = null!;
    public Button m_ShopButton = null!;
    public Button m_MailButton = null!;
    public Button m_AnnoButton = null!;
    public Button m_CheckInButton = null!;
    public Button m_ForumButton = null!;

    public TextField m_InputField = null!;
    public Button m_SendButton = null!;
    public Label m_ChatText = null!;
    public ScrollView m_ChatScrollRect = null!;

    public Label m_PvpText = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public LevelBarWidget m_LevelBarWidget = null!;

    public override bool IsFullScreen => true;

    protected override void OnSpawn()
    {
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindNormalBar(GameHostApiCtrl.Current);
        RegisterWidget(m_LevelBarWidget);
        foreach (var button in (Button[])[
            m_RoleInfoButton, m_DeckButton, m_SynchroOrbButton, m_EquipButton, m_InfiniteTowerButton, m_RecordButton, m_RoleButton, m_PrayButton, m_FarmButton,
            m_GuideButton, m_LeitaiButton, m_DailyTaskButton, m_ShopButton, m_MailButton, m_AnnoButton, m_CheckInButton, m_ForumButton])
        {
            button.Clicked = LockedFunction;
        }
        m_SendButton.Clicked = Send;
        m_InputField.Submitted = _ => Send();
    }

    protected override void OnStart() => AudioManager.Instance?.PlayBGM("musics/lobby.ogg");

    /// <summary>Adds a line to the chat and shows its end.</summary>
    public void ShowChat(string line)
    {
        m_ChatText.Text += $"\n{line}";
        m_ChatScrollRect.VerticalPosition = 0;
    }

    private void Send()
    {
        if (m_InputField.Text.Length == 0)
            return;
        ShowChat(m_InputField.Text);
        m_InputField.Text = "";
    }

    private static void LockedFunction() => UITools.DisplayPopInfo("尚未开放，敬请期待");
}

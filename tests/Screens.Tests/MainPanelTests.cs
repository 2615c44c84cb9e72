namespace QinglanValley.Tests;

public sealed class MainPanelTests : IDisposable
{
    private readonly ScreenTest game = new();
    private readonly MainPanel panel;

    public MainPanelTests() => panel = game.Open<MainPanel>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Red_dots_can_be_shown_on_all_buttons_that_have_news()
    {
        Button[] buttons = [
            panel.m_SynchroOrbButton, panel.m_EquipButton, panel.m_InfiniteTowerButton, panel.m_RoleButton,
            panel.m_DailyTaskButton, panel.m_MailButton, panel.m_CheckInButton];
        foreach (var dot in buttons.Select(button => button.GetBelow<DotBinder>(includeInactive: true)!))
        {
            dot.IsShowDot(false);
            Assert.False(dot.m_DotImage.IsActive);
            dot.IsShowDot(true);
            Assert.True(dot.m_DotImage.IsActive);
        }
    }

    [Fact]
    public void What_is_sent_ends_the_chat()
    {
        game.Type(panel.m_InputField, "有人吗");
        game.Tap(panel.m_SendButton);
        Assert.EndsWith("\n有人吗", panel.m_ChatText.Text);
        Assert.Equal("", panel.m_InputField.Text);
        game.Wait(0.1f);
        Assert.Equal(0, panel.m_ChatScrollRect.VerticalPosition);
    }
}

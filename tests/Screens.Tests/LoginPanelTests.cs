namespace QinglanValley.Tests;

public sealed class LoginPanelTests : IDisposable
{
    private readonly ScreenTest game = new();
    private readonly LoginPanel panel;

    public LoginPanelTests() => panel = game.Open<LoginPanel>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Nobody_logs_in_without_consent()
    {
        game.Tap(panel.m_EnterGameButton);
        game.Type(panel.m_UserNameInputField, "听雨客");
        game.Tap(panel.m_LoginComConfirmButton);
        Assert.Null(game.Question);

        game.Wait(0.3f);
        game.Tap(panel.m_AgreementToggle);
        game.Tap(panel.m_LoginComConfirmButton);
        Assert.NotNull(game.Question);
    }

    [Fact]
    public void Another_server_is_chosen()
    {
        game.Tap(panel.m_ServerSelectButton);
        game.Tap(panel.m_ServerSelectToggles[2]);
        game.Tap(panel.m_ServerSelectConfirmButton);
        Assert.Equal(panel.m_ServerSelectToggles[2].Label!.Text, panel.m_ServerButton.Label!.Text);
        Assert.True(panel.m_EnterGameButton.IsActive);
    }
}

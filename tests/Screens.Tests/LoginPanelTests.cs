namespace QinglanValley.Tests;

public sealed class LoginPanelTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly LoginPanel panel;

    public LoginPanelTests()
    {
        panel = UIManager.Instance.ShowWindow<LoginPanel>()!;
        game.Wait(0.3f);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Nobody_logs_in_without_consent()
    {
        game.World.Tap(panel.m_EnterGameButton);
        game.World.Type(panel.m_UserNameInputField, "听雨客");
        game.World.Tap(panel.m_LoginComConfirmButton);
        Assert.Null(UIManager.Instance.GetWindow<MessageBox>());

        game.Wait(0.6f);
        game.World.Tap(panel.m_AgreementToggle);
        game.World.Tap(panel.m_LoginComConfirmButton);
        Assert.NotNull(UIManager.Instance.GetWindow<MessageBox>());
    }

    [Fact]
    public void Another_server_is_chosen()
    {
        game.World.Tap(panel.m_ServerSelectButton);
        game.World.Tap(panel.m_ServerSelectToggles[2]);
        game.World.Tap(panel.m_ServerSelectConfirmButton);
        Assert.Equal(panel.m_ServerSelectToggles[2].Label!.Text, panel.m_ServerButton.Label!.Text);
        Assert.True(panel.m_EnterGameButton.IsActive);
    }
}

namespace QinglanValley;

/// <summary>News of the game, as the host tells them.</summary>
public sealed class AnnouncementPanel : UIWindow
{
    public Label m_Content = null!;
    public Button m_CloseButton = null!;
    public Button m_ConfirmButton = null!;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    public void Show(string? text) => m_Content.Text = string.IsNullOrWhiteSpace(text) ? "暂无公告" : text;

    protected override void OnSpawn()
    {
        m_CloseButton.Clicked = m_ConfirmButton.Clicked = Close;
        UITools.BlockUIConnectTask(async () =>
        {
            var text = await GameHostApiCtrl.Current!.Notice();
            if (!IsDestroyed)
                Show(text);
        });
        EventManager.Send(ClientEventID.OnPanelShow, "公告界面");
    }
}

namespace QinglanValley;

/// <summary>Explains something under a title; a click beside it closes it.</summary>
public sealed class HintInfoWindow : UIWindow
{
    public Label m_Title = null!;
    public Label m_Message = null!;

    public override UIWindowType GetWindowType => UIWindowType.WindowModel;
    public override ModalType GetModalType => ModalType.NormalHaveClose;

    public void Show(string title, string message)
    {
        (m_Title.Text, m_Message.Text) = (title, message);
        m_Message.Transform.BeginAtTop();
    }
}

/*
 * Fills a login form with a title and a text to read, scrolled to its start, and puts a
 * placeholder where the text is null or blank.
 */
namespace QinglanValley;

/// <summary>A text to read: news, agreements.</summary>
public sealed class TipForm : LoginForm
{
    public Label m_TipTxt = null!;
    public Label m_TipTitleTxt = null!;
    public Button m_TipCancelButton = null!;

    public void Open(string title, string? text)
    {
        m_TipTitleTxt.Text = title;
        m_TipTxt.Text = string.IsNullOrWhiteSpace(text) ? "暂无内容" : text;
        m_TipTxt.Transform.BeginAtTop();
        Show(true);
    }

    protected override void OnWake() => m_TipCancelButton.Clicked = () =>
    {
        Close();
        LoginPanel.Track("show_login_panel");
    };
}

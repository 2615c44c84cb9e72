using QinglanValley;

namespace RV58.Roguelike;

/// <summary>How a journey ended. A click anywhere leaves it.</summary>
public sealed class RoguelikeResultPanel : UIWindow
{
    public Button m_CoverButton = null!;
    public Label m_TitleText = null!;

    public void Show(Action? callback, string title)
    {
        m_TitleText.Text = title;
        m_CoverButton.BindButton(() =>
        {
            Close();
            callback?.Invoke();
        });
    }
}

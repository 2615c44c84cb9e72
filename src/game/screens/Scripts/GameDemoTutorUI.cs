using K7Engine;

namespace QinglanValley;

/// <summary>Pictures that explain something, one at a time.</summary>
public sealed class GameDemoTutorUI : UIWindow
{
    public Label m_Title = null!;
    public Label m_PageText = null!;
    public Button m_ButtonNext = null!;
    public Button m_ButtonPrev = null!;
    public Image m_Image = null!;
    public Button m_ButtonClose = null!;

    private IReadOnlyList<string> _tutorPageList = [];
    private int _index;

    /// <summary>Ends when the window is closed.</summary>
    /// <param name="pages">Files of the folder with these pictures.</param>
    public Task Show(string title, IReadOnlyList<string> pages)
    {
        ArgumentOutOfRangeException.ThrowIfZero(pages.Count);
        m_Title.Text = title;
        _tutorPageList = pages;
        m_ButtonNext.Owner.Active = m_ButtonPrev.Owner.Active = m_PageText.Owner.Active = pages.Count > 1;
        ShowPage(0);
        return Closed;
    }

    protected override void OnSpawn()
    {
        m_ButtonNext.BindButton(() => ShowPage(_index + 1));
        m_ButtonPrev.BindButton(() => ShowPage(_index - 1));
        m_ButtonClose.BindButton(Close);
    }

    private void ShowPage(int index)
    {
        _index = (index + _tutorPageList.Count) % _tutorPageList.Count;
        m_Image.Sprite = World.Current.Assets.Get<Sprite>(ConStr.TutorialImagePath + _tutorPageList[_index]);
        m_PageText.Text = $"{_index + 1}/{_tutorPageList.Count}";
    }
}

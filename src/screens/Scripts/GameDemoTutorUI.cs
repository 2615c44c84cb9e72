namespace QinglanValley;

/// <summary>Pages that explain something, one picture each.</summary>
public sealed class GameDemoTutorUI : UIWindow
{
    private const string Folder = "Assets/BuildSource/TutorImages/";

    public Label m_Title = null!;
    public Label m_PageText = null!;
    public Button m_ButtonNext = null!;
    public Button m_ButtonPrev = null!;
    public Button m_ButtonClose = null!;
    public Image m_Image = null!;

    private IReadOnlyList<string> _tutorPageList = [];
    private int _index;

    /// <summary>Ends when it is closed again.</summary>
    /// <param name="pages">Names of pictures, at least one: "battle_1.png".</param>
    public Task Show(string title, IReadOnlyList<string> pages)
    {
        m_Title.Text = title;
        _tutorPageList = pages;
        ShowPage(0);
        return Closed;
    }

    protected override void OnSpawn()
    {
        m_ButtonNext.Clicked = () => ShowPage(_index + 1);
        m_ButtonPrev.Clicked = () => ShowPage(_index - 1);
        m_ButtonClose.Clicked = Close;
        m_Image.KeepAspect = true;
    }

    /// <summary>Behind the last page comes the first one.</summary>
    private void ShowPage(int page)
    {
        var count = _tutorPageList.Count;
        ArgumentOutOfRangeException.ThrowIfZero(count, "pages");
        _index = (page + count) % count;
        m_Image.Sprite = UIManager.LoadAsset<Sprite>(Folder + _tutorPageList[_index]);
        m_PageText.Text = $"{_index + 1}/{count}";
    }
}

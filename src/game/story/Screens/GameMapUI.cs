/*
 * Folds a map's round buttons out of one main button and back into it, and shows short messages in
 * a fixed set of places. OnStart collects the buttons and their home positions; after that each
 * click on the main button flips one flag and starts Fold, which hands the buttons to Move one
 * after another. PopInfoPanel works apart from this and keeps no list: a place that is active is
 * taken, an inactive one is free.
 */
using Ruvo2.Middleware;

namespace Scripts.GameMap;

/// <summary>The round buttons over a map, which fold away into one.</summary>
public sealed class GameMapUI : Component
{
    private const string FuncButtonOnText = "收", FuncButtonOffText = "...";
    private const float Seconds = 0.5f, Apart = 0.05f;

    /// <summary>
    /// Filled together with _funcButtonsStartPos, so one index means the same button in both.
    /// </summary>
    private readonly List<Button> _funcButtons = [];

    /// <summary>By their anchors, since the window may change its shape.</summary>
    private readonly List<Vector2> _funcButtonsStartPos = [];
    /// <summary>
    /// The direction wanted last. A Fold that wakes from its wait and finds it unlike its own
    /// direction stops.
    /// </summary>
    private bool _isFuncButtonOn;

    public Button m_funcButton = null!;
    public Transform m_funcButtonsParent = null!;
    public CardManagePanel? m_CardManagePanel;
    public SceneSelectPanel? m_SceneSelectPanel;

    protected override void OnStart()
    {
        foreach (var child in m_funcButtonsParent.Children)
        {
            if (child.Owner.Get<Button>() is not { } button)
                continue;
            _funcButtons.Add(button);
            // Read before any Move shifts the button, or a folded place would be kept as its home.
            _funcButtonsStartPos.Add(child.Owner.Rect.AnchoredPosition);
            child.Owner.Active = false;
            if (button.Name == "BtnSystem")
                button.Clicked += OnSystemBtn;
            else if (button.Name == "BtnTask")
                button.Clicked += OnTaskBtn;
        }
        m_funcButton.Clicked += FuncButtonClicked;
    }

    public void OnShowCardsPanel() => m_CardManagePanel?.Show();

    public void OnSelectScene() => m_SceneSelectPanel?.Owner.Active = true;

    public void OnReturnToLobby() => K7LuaBridge.QuitGameMap(null);

    /// <summary>Back to the login, if the player really wants to.</summary>
    public static void OnSystemBtn() => UITask.RunAndLogError(async () =>
    {
        if (await UITools.ShowMessageBoxAsync("要离开青岚谷，回到登录界面吗？"))
            GameEventManager.Instance.Send(ClientEventID.Logout);
    });

    /// <summary>Hides the ground and all on it, and shows it again.</summary>
    public void OnTaskBtn()
    {
        if (Scenes.Find("---------ENVIORNMENT---------")?.Find("Terrain") is { } terrain)
            terrain.Active = !terrain.Active;
    }

    private void FuncButtonClicked()
    {
        _isFuncButtonOn = !_isFuncButtonOn;
        m_funcButton.Label?.Text = _isFuncButtonOn ? FuncButtonOnText : FuncButtonOffText;
        Fold(_isFuncButtonOn).Forget();
    }

    private async Task Fold(bool isOn)
    {
        // The starts are staggered: with four buttons the last sets off about 0.15 s after the
        // first and arrives at about 0.65 s.
        for (var i = 0; i < _funcButtons.Count; i++)
        {
            // Pressed again meanwhile: the newer motion goes on.
            if (isOn != _isFuncButtonOn || this.IsGone())
                return;
            Move(_funcButtons[i], _funcButtonsStartPos[i], isOn);
            await Frame.Wait(Apart);
        }
    }

    private void Move(Button button, Vector2 home, bool isOn)
    {
        button.Enabled = isOn;
        button.Owner.Active = true;
        // Standing on the main button for a moment gives that place in this button's own anchored
        // coordinates, which the next line reads back.
        button.Transform.Position = m_funcButton.Transform.Position;
        var folded = button.Rect.AnchoredPosition;
        button.Rect.AnchoredPosition = isOn ? folded : home;
        var motion = button.Rect.AnchoredMoveTo(isOn ? home : folded, Seconds);
        // Folding in, the button must stay active until it arrives, or the motion would not be
        // seen.
        if (!isOn)
            _ = motion.Then(() => button.Owner.Active = false);
        if (button.Get<Image>() is { } image)
        {
            image.SetAlpha(isOn ? 0 : 1);
            _ = image.FadeTo(isOn ? 1 : 0, Seconds);
        }
    }
}

/// <summary>Short messages of a map. With more at once than there are places, the newest is lost.</summary>
public sealed class PopInfoPanel : Component
{
    private const float Seconds = 1.5f;

    public SceneObject[] m_Popinfos = null!;

    public void DisplayPopInfo(string info)
    {
        if (Array.Find(m_Popinfos, one => !one.Active) is { } free)
            Show(free, info).Forget();
    }

    private static async Task Show(SceneObject place, string info)
    {
        // The place is still inactive here, so the search has to include inactive objects.
        place.GetBelow<Label>(includeInactive: true)!.Text = info;
        place.Active = true;
        await Frame.Wait(Seconds);
        // The place may have gone with its map during the wait.
        if (!place.IsGone())
            place.Active = false;
    }
}

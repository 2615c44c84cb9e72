using System.Text.RegularExpressions;

namespace QinglanValley;

/// <summary>A line that somebody says in a script, or a question with answers. Each opens the window anew.</summary>
public sealed partial class SimpleDialogUI : UIWindow
{
    private const string Characters = "Assets/BuildSource/Character/";
    private const float SecondsPerLetter = 0.05f, OpenSeconds = 0.2f;

    /// <summary>A press that comes sooner was meant for what lay there before.</summary>
    private const float DeafSeconds = 0.35f;

    private const int SkipFrames = 15;

    public Image m_BlackBg = null!;
    public Image m_CharacterLeft = null!;
    public Image m_CharacterRight = null!;
    public RectTransform m_DialogBox = null!;
    public Label m_DialogContent = null!;
    public Button[] m_SelectButtons = null!;
    public Button m_JumpOverButton = null!;

    /// <summary>The line is written; the next click goes on.</summary>
    public SceneObject Next { get; set; } = null!;

    private static long lastFrame = -1;

    private GuideGirl? guide;
    private double hearsFrom;
    private bool _confirmed;
    private int _selectIndex = -1;

    /// <summary>Lines pass by themselves, up to the next real question or the end of the script.</summary>
    public static bool JumpOverFlag { get; set; }

    /// <summary>The next line takes the place of this one, so neither may fade.</summary>
    public override bool HasOwnMotion => true;

    /// <summary>Whether this player may skip stories.</summary>
    public static bool IsGM() => World.Current.App.IsEditor || GameHostApiCtrl.Current?.Root?.HasKeyValues("GMFlag") == true;

    /// <summary>Ends when the player has read it, and the window is closed.</summary>
    /// <param name="roleKey">Whose picture is shown; none for a narrator.</param>
    public async Task ShowDialog(string? roleKey, string content, bool isLeft)
    {
        m_JumpOverButton.Owner.Active = IsGM();
        ShowCharacter(roleKey, isLeft);
        ShowAnswers([]);
        _confirmed = false;
        var typing = TextTweenHelper.TweenText(m_DialogContent, content, Marks().Replace(content, "").Length * SecondsPerLetter);
        _ = typing.Then(() => Next.Active = true);
        Get<Button>()!.Clicked = () => OnClick(typing);
        if (JumpOverFlag)
            UITask.RunAndLogError(() => PassBy(typing));
        await Frame.Until(() => _confirmed || IsDestroyed);
        Close();
    }

    /// <summary>The place of the answer that the player chose, from 0; -1 when something else closed the window.</summary>
    /// <inheritdoc cref="ShowDialog"/>
    public async Task<int> ShowSelect(string? roleKey, string content, bool isLeft, IReadOnlyList<string> options)
    {
        m_JumpOverButton.Owner.Active = false;
        ShowCharacter(roleKey, isLeft);
        ShowAnswers(options);
        m_DialogContent.StopTweens();
        m_DialogContent.Text = content;
        // Without an answer to choose, a click anywhere goes on.
        Get<Button>()!.Clicked = options.Count > 0 ? null : () => _selectIndex = 0;
        JumpOverFlag &= options.Count <= 1;
        _selectIndex = JumpOverFlag ? 0 : -1;
        await Frame.Until(() => _selectIndex >= 0 || IsDestroyed);
        Close();
        return _selectIndex;
    }

    protected override void OnSpawn()
    {
        guide = World.Scenes.First<GuideGirl>();
        guide?.Hide();
        if (UIManager.Instance.GetWindow<AVGBackground>() is not null)
            m_BlackBg.Color = m_BlackBg.Color.WithAlpha(0);
        m_JumpOverButton.BindButton(OnJumpOver);
        m_JumpOverButton.Owner.Active = IsGM();
        if (World.Time.Frame - lastFrame > 1)
            Enter();
    }

    protected override void OnDespawn()
    {
        guide.Alive()?.Show();
        lastFrame = World.Time.Frame;
        // It is gone at once, not only at the end of the frame: the next line is there already.
        Owner.Active = false;
    }

    private static Sprite? LoadCharacterImage(string? roleKey) => World.Current.Assets.Find<Sprite>($"{Characters}{roleKey}.png");

    /// <summary>What isn't read and takes no time.</summary>
    [GeneratedRegex("<color=|yellow>|red>|</color>")]
    private static partial Regex Marks();

    private void Enter()
    {
        hearsFrom = Time.UnscaledNow + DeafSeconds;
        var group = Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, OpenSeconds).Unscaled();
        var place = m_DialogBox.AnchoredPosition;
        m_DialogBox.AnchoredPosition -= new Vector2(0, 24);
        _ = m_DialogBox.AnchoredMoveTo(place, OpenSeconds).Unscaled();
    }

    private void ShowCharacter(string? roleKey, bool isLeft)
    {
        var picture = LoadCharacterImage(roleKey);
        foreach (var (character, isHere) in (ReadOnlySpan<(Image, bool)>)[(m_CharacterLeft, isLeft), (m_CharacterRight, !isLeft)])
        {
            character.Sprite = picture;
            character.Owner.Active = isHere && picture is not null;
        }
    }

    private void ShowAnswers(IReadOnlyList<string> options)
    {
        for (var i = 0; i < m_SelectButtons.Length; i++)
        {
            var (button, index) = (m_SelectButtons[i], i);
            button.Owner.Active = i < options.Count;
            if (i >= options.Count)
                continue;
            button.Label!.Text = options[i];
            button.Clicked = () => _selectIndex = index;
        }
    }

    private void OnClick(Tween typing)
    {
        if (Time.UnscaledNow < hearsFrom)
            return;
        _confirmed = !typing.IsPlaying;
        typing.Stop();
        Next.Active = true;
    }

    private async Task PassBy(Tween typing)
    {
        typing.Stop();
        await Frame.Count(SkipFrames);
        _confirmed = true;
    }

    private void OnJumpOver() => JumpOverFlag = _confirmed = true;
}

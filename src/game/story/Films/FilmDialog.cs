using ZiruZudidu;

namespace UI;

/// <summary>
/// What people in a film say, letter by letter: the first click completes a line, the next one goes on. It stays open from line to
/// line, so that only a new speaker comes in.
/// </summary>
public sealed class DialogPanelUI : UIWindow, IDialogPanel
{
    private const string DefaultHead = "默认";

    /// <summary>The mouth moves on for so long after the last letter.</summary>
    private const float MouthSeconds = 1;

    private const float SecondsPerLetter = 0.1f;

    private static readonly Color narrator = Color.Parse("#332A30");

    private readonly DialogLine line;
    private string _lastRole = "";
    private CancellationTokenSource? _delayTaskCancelToken;
    private Tween _typeWriter;
    private int lines;
    private bool isWritten;
    private double clicked = double.NegativeInfinity;

    public DialogPanelUI() => line = new(this);

    public SceneObject dialogPanel { get; set; } = null!;
    public SceneObject normalDialogPanel { get; set; } = null!;
    public SceneObject asidePanel { get; set; } = null!;
    public Label dialogText { get; set; } = null!;
    public Label asideDialogText { get; set; } = null!;
    public Image characterImage { get; set; } = null!;
    public Button[] selectButtons { get; set; } = null!;
    public SceneObject Next { get; set; } = null!;
    public SceneObject[] hideOtherUI { get; set; } = [];

    public Button[] imageButtons = null!;

    /// <summary>A click anywhere.</summary>
    public Button coverButton = null!;

    // Over the portrait.
    public Image faceAnimation = null!;
    public Image talkAnimation = null!;

    public Label roleName = null!;
    public Image blackImage = null!;

    /// <summary>Under the name, in the colour of who speaks.</summary>
    public Image NameBrush { get; set; } = null!;

    /// <summary>A line waits for the player.</summary>
    public static event Action? openDialogEvent;

    public override bool HasOwnMotion => true;

    /// <summary>How speakers come, take turns and go.</summary>
    private ClipPlayer Motion => Get<ClipPlayer>()!;

    /// <summary>Ends when the player has read the line.</summary>
    /// <param name="head">Which of the speaker's faces.</param>
    public async Task Show(RoleDialogConfigAsset? role, string? dialog, string head = DefaultHead)
    {
        Open(DialogPanelShowType.Dialog);
        var read = line.Read();
        await Display(role, dialog, head);
        openDialogEvent?.Invoke();
        await read;
    }

    /// <summary>What the narrator says.</summary>
    public Task ShowAside(string? dialog)
    {
        Open(DialogPanelShowType.Aside);
        line.ShowCharacter(null);
        HideFace();
        Type(dialog);
        openDialogEvent?.Invoke();
        return line.Read();
    }

    /// <summary>The place of the answer that the player chose, from 0; -1 when the window was closed instead.</summary>
    public Task<int> ShowSelect(RoleDialogConfigAsset? character, string? dialog, IReadOnlyList<string> select)
    {
        Ask(select.Count, selectButtons);
        Display(character, dialog, DefaultHead).Forget();
        line.ShowAnswers(select);
        return line.Read();
    }

    /// <inheritdoc cref="ShowSelect(RoleDialogConfigAsset, string, IReadOnlyList{string})"/>
    public Task<int> ShowSelect(RpgCharacterSetting? character, string? dialog, IReadOnlyList<string> select)
    {
        Ask(select.Count, selectButtons);
        line.ShowCharacter(character?.HeadDefault);
        HideFace();
        Type(dialog);
        line.ShowAnswers(select);
        return line.Read();
    }

    /// <summary>Answers that are pictures, or places in one.</summary>
    /// <inheritdoc cref="ShowSelect(RoleDialogConfigAsset, string, IReadOnlyList{string})"/>
    public async Task<int> ShowImageButton(RoleDialogConfigAsset? character, string? dialog, IReadOnlyList<ImageSelectItem> select)
    {
        Ask(select.Count, imageButtons);
        var answer = line.Read();
        await Display(character, dialog, DefaultHead);
        if (answer.IsCompleted)
            return await answer;
        for (var i = 0; i < select.Count; i++)
        {
            var (button, item, index) = (imageButtons[i], select[i], i);
            button.Label!.Text = item.Content;
            button.Label.Owner.Active = item.IsShowContent;
            button.Owner.Find("Image")!.Active = item.IsShowContent;
            button.Transform.Position = new(item.X, item.Y, 0);
            button.Owner.Active = true;
            button.Clicked = () => line.Finish(index);
        }
        return await answer;
    }

    /// <summary>The speaker leaves.</summary>
    public async Task HideAnimation()
    {
        if (!normalDialogPanel.ActiveInHierarchy || !characterImage.Owner.ActiveInHierarchy)
            return;
        _delayTaskCancelToken?.Cancel();
        HideFace();
        await Play("Hide");
    }

    /// <param name="isLight">What lies behind appears again.</param>
    /// <param name="duration">Seconds.</param>
    public async Task DoChangeScreen(bool isLight, float duration)
    {
        dialogPanel.Active = false;
        await blackImage.FadeTo(isLight ? 0 : 1, duration).With(Ease.Linear);
    }

    /// <summary>As if the player had read it, or chosen the first answer.</summary>
    public void ForceFinishDialog() => line.Finish(0);

    /// <summary>A click on the box itself.</summary>
    public void OnClicked() => Click(hidePanel: line.Type == DialogPanelShowType.Aside);

    /// <summary>For clips of this window that call it as speakers change; they need no help.</summary>
    public void ChangeRoleAnimation() { }

    protected override void OnWake() => dialogPanel.Active = false;

    protected override void OnSpawn() => coverButton.BindButton(() => Click(hidePanel: false));

    protected override void OnVisible()
    {
        EngineConsole.Info("DialogPanelUI OnVisible");
        _delayTaskCancelToken?.Cancel();
    }

    protected override void OnDespawn()
    {
        _delayTaskCancelToken?.Cancel();
        _lastRole = "";
        line.Finish(-1);
    }

    private void Click(bool hidePanel)
    {
        // The second half of a double click says nothing new.
        if (World.Time.Now - clicked < DialogLine.DoubleClick)
            return;
        clicked = World.Time.Now;
        if (_typeWriter.IsPlaying)
            _typeWriter.Finish();
        else if (isWritten && line.Type != DialogPanelShowType.Select)
            line.Finish(0, hidePanel);
    }

    private void Ask(int answers, Button[] buttons)
    {
        if (answers > buttons.Length)
            throw new ArgumentException($"There are {answers} answers, but only {buttons.Length} buttons");
        // Without an answer to choose, a click anywhere goes on.
        Open(answers > 0 ? DialogPanelShowType.Select : DialogPanelShowType.Dialog);
    }

    private void Open(DialogPanelShowType type)
    {
        isWritten = false;
        line.Open(type);
        foreach (var button in imageButtons)
            button.Owner.Active = false;
    }

    /// <summary>Ends when the line begins to be written.</summary>
    private async Task Display(RoleDialogConfigAsset? role, string? dialog, string head)
    {
        var number = ++lines;
        _typeWriter.Stop();
        line.Text.Text = "";
        var name = role?.Name ?? "";
        if (_lastRole.Length == 0)
        {
            Introduce(role, head);
            await Play("Show");
        }
        else if (_lastRole == name)
        {
            ShowCharacter(role, head);
        }
        else
        {
            HideFace();
            var change = Play("Change");
            await Frame.Until(() => change.IsCompleted || Motion.State is not { NormalizedTime: < 0.5f });
            if (number == lines)
                Introduce(role, head);
            await change;
        }
        // The player may have answered before the speaker was there.
        if (IsDestroyed || number != lines)
            return;
        _lastRole = name;
        MoveFace(role, head);
        Type(dialog);
        _ = _typeWriter.Then(() => StopTalking().Forget());
    }

    private void Introduce(RoleDialogConfigAsset? role, string head)
    {
        if (IsDestroyed)
            return;
        ShowCharacter(role, head);
        roleName.Text = role?.ShowName ?? "";
        NameBrush.Owner.Active = roleName.Text.Length > 0;
        NameBrush.Color = FigureBook.Default is { } book && book.Names.Contains(role?.Name) ? new FigureDrawing(book, role!.Name).Accent : narrator;
    }

    private void ShowCharacter(RoleDialogConfigAsset? role, string head)
    {
        line.ShowCharacter(role?.GetHead(head));
        HideFace();
    }

    /// <summary>Eyes and mouth lie over the picture: while it fades one would see their edges.</summary>
    private void MoveFace(RoleDialogConfigAsset? role, string head)
    {
        if (role?.GetHead(head) is null || head != DefaultHead)
            return;
        if (role.DialogTalkAnimationConfig.Clips is { Count: > 0 } clips)
            Animate(talkAnimation, animation => animation.SetConfigList(clips));
        if (role.HeadAnimationConfig is { Heads.Count: > 0 } face)
            Animate(faceAnimation, animation => animation.SetConfig(face));
    }

    private void HideFace() => talkAnimation.Owner.Active = faceAnimation.Owner.Active = false;

    private static void Animate(Image part, Action<ImageAnimation> configure)
    {
        part.Owner.Active = true;
        var animation = part.Get<ImageAnimation>()!;
        configure(animation);
        animation.Play();
    }

    private void Type(string? dialog)
    {
        isWritten = true;
        _typeWriter = line.Text.TypeTo(dialog ?? "", (dialog?.Length ?? 0) * SecondsPerLetter).With(Ease.Linear)
            .Then(line.ShowNext);
    }

    private async Task Play(string clip)
    {
        if (Motion.Play(clip) is { } state)
            await state.Finished;
    }

    private async Task StopTalking()
    {
        _delayTaskCancelToken?.Cancel();
        using var source = _delayTaskCancelToken = new();
        var mouth = talkAnimation.Get<ImageAnimation>()!;
        try
        {
            await Frame.Wait(MouthSeconds, source.Token);
            mouth.loop = false;
            await Frame.Until(() => !mouth.isPlaying, source.Token);
            talkAnimation.Owner.Active = false;
        }
        finally
        {
            if (_delayTaskCancelToken == source)
                _delayTaskCancelToken = null;
        }
    }
}

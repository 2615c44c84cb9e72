namespace Scripts.GameMap;

/// <summary>What people on a map say, one line at a time, and what the player answers. A map has one; it lies beside its own panel.</summary>
public sealed class DialogPanelUI : Component, IDialogPanel
{
    private const string Characters = "Assets/BuildSource/Character/";

    private readonly DialogLine line;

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

    /// <summary>A line waits for the player.</summary>
    public static event Action? openDialogEvent;

    /// <summary>Ends when the player has read it.</summary>
    public Task Show(RpgCharacterSetting? role, string? dialog)
    {
        Write(DialogPanelShowType.Dialog, role?.HeadDefault, dialog);
        return Read();
    }

    /// <summary>Ends after so many seconds. A click only hides the line earlier.</summary>
    public async Task Show(RpgCharacterSetting? role, string? dialog, float delay)
    {
        Write(DialogPanelShowType.Dialog, role?.HeadDefault, dialog);
        var read = line.Read();
        await Frame.Wait(delay);
        if (!read.IsCompleted)
            line.Finish(0);
    }

    /// <param name="role">Whose picture is shown.</param>
    /// <param name="callback">Called when the player has read it.</param>
    public Task Show(string? role, string? dialog, Action? callback)
    {
        Write(DialogPanelShowType.Dialog, PictureOf(role), dialog);
        return Tell(line.Read(), _ => callback?.Invoke());
    }

    /// <summary>What the narrator says.</summary>
    public Task ShowAside(string? dialog)
    {
        Write(DialogPanelShowType.Aside, null, dialog);
        return Read();
    }

    /// <summary>The place of the answer that the player chose, from 0.</summary>
    public Task<int> ShowSelect(RpgCharacterSetting? character, string? dialog, IReadOnlyList<string> select) =>
        Ask(character?.HeadDefault, dialog, select);

    /// <inheritdoc cref="ShowSelect(RpgCharacterSetting, string, IReadOnlyList{string})"/>
    /// <param name="role">Whose picture is shown.</param>
    public Task<int> ShowSelect(string? role, string? dialog, IReadOnlyList<string> select) => Ask(PictureOf(role), dialog, select);

    /// <param name="role">Whose picture is shown.</param>
    /// <param name="callback">Gets the place of the answer.</param>
    public void ShowSelect(string? role, string? dialog, IReadOnlyList<string> select, Action<int>? callback) =>
        Tell(ShowSelect(role, dialog, select), answer => callback?.Invoke(answer)).Forget();

    /// <summary>A click on the panel.</summary>
    public void OnClicked()
    {
        if (line.Type != DialogPanelShowType.Select && !line.IsNew)
            line.Finish(0);
    }

    /// <summary>As if the player had read it, or chosen the first answer.</summary>
    public void ForceFinishDialog() => line.Finish(0);

    protected override void OnWake() => dialogPanel.Active = false;

    protected override void OnDestroyed() => line.Abandon();

    private static Sprite? PictureOf(string? role) => World.Current.Assets.Find<Sprite>($"{Characters}{role}.png");

    /// <summary>Nobody is told any more when the map is gone.</summary>
    private static async Task Tell(Task<int> read, Action<int> callback)
    {
        if (await read is >= 0 and var answer)
            callback(answer);
    }

    private void Write(DialogPanelShowType type, Sprite? head, string? dialog)
    {
        line.Open(type);
        line.ShowCharacter(head);
        line.Text.Text = dialog ?? "";
        line.ShowNext();
    }

    private Task<int> Read()
    {
        var read = line.Read();
        openDialogEvent?.Invoke();
        return read;
    }

    private Task<int> Ask(Sprite? head, string? dialog, IReadOnlyList<string> select)
    {
        if (select.Count > selectButtons.Length)
            throw new ArgumentException($"There are {select.Count} answers, but only {selectButtons.Length} buttons", nameof(select));
        // Without an answer to choose, a click anywhere goes on.
        Write(select.Count > 0 ? DialogPanelShowType.Select : DialogPanelShowType.Dialog, head, dialog);
        line.ShowAnswers(select);
        return line.Read();
    }
}

/// <summary>What every dialogue panel is made of.</summary>
internal interface IDialogPanel
{
    /// <summary>All of it; hidden while nobody speaks.</summary>
    SceneObject dialogPanel { get; }

    /// <summary>The box for what people say.</summary>
    SceneObject normalDialogPanel { get; }

    /// <summary>The box of the narrator.</summary>
    SceneObject asidePanel { get; }

    Label dialogText { get; }
    Label asideDialogText { get; }
    Image characterImage { get; }
    Button[] selectButtons { get; }

    /// <summary>The line is written; the next click goes on.</summary>
    SceneObject Next { get; }

    /// <summary>What is out of sight while somebody speaks.</summary>
    SceneObject[] hideOtherUI { get; }
}

/// <summary>Who speaks, and what the player can do about it.</summary>
public enum DialogPanelShowType
{
    Dialog = 0,
    Select = 1,

    /// <summary>The narrator.</summary>
    Aside = 2,
}

namespace Scripts.GameMap;

/// <summary>
/// The line that a dialogue panel shows: opened when somebody speaks, over when it was read or answered. A line that comes before
/// the one before was read takes its place, and whoever waited for that one waits for this.
/// </summary>
internal sealed class DialogLine(IDialogPanel panel)
{
    /// <summary>Seconds between the two clicks of a double click, at most.</summary>
    public const float DoubleClick = 0.2f;

    private readonly List<bool> otherUIActive = [];
    private TaskCompletionSource<int>? read;
    private double end = double.NegativeInfinity;

    public DialogPanelShowType Type { get; private set; }

    /// <summary>The last line has only just gone: a click now was meant for that one.</summary>
    public bool IsNew => World.Current.Time.Now - end < DoubleClick;

    /// <summary>Where the line is written.</summary>
    public Label Text => Type == DialogPanelShowType.Aside ? panel.asideDialogText : panel.dialogText;

    /// <summary>Makes room for a line.</summary>
    public void Open(DialogPanelShowType type)
    {
        Type = type;
        panel.normalDialogPanel.Active = type != DialogPanelShowType.Aside;
        panel.asidePanel.Active = type == DialogPanelShowType.Aside;
        panel.dialogPanel.Active = true;
        panel.Next.Active = false;
        if (otherUIActive.Count == 0)
        {
            foreach (var other in panel.hideOtherUI)
            {
                otherUIActive.Add(other.Active);
                other.Active = false;
            }
        }
        foreach (var button in panel.selectButtons)
            button.Owner.Active = false;
    }

    /// <summary>Called when the line is written: shows how it goes on.</summary>
    public void ShowNext() => panel.Next.Active = Type != DialogPanelShowType.Select;

    /// <summary>Ends when the player has read the line, with the number of his answer; -1 when the panel is gone.</summary>
    public Task<int> Read() => (read ??= new()).Task;

    public void Finish(int answer, bool hidePanel = true)
    {
        end = World.Current.Time.Now;
        panel.dialogPanel.Active = !hidePanel;
        for (var i = 0; i < otherUIActive.Count; i++)
            panel.hideOtherUI[i].Alive()?.Active = otherUIActive[i];
        otherUIActive.Clear();
        var waiting = read;
        read = null;
        waiting?.TrySetResult(answer);
    }

    /// <summary>Nobody will read it any more.</summary>
    public void Abandon() => read?.TrySetResult(-1);

    /// <summary>Shows somebody, or nobody.</summary>
    public void ShowCharacter(Sprite? head)
    {
        panel.characterImage.Sprite = head;
        panel.characterImage.Owner.Active = head is not null;
    }

    public void ShowAnswers(IReadOnlyList<string> answers)
    {
        for (var i = 0; i < answers.Count; i++)
        {
            var (button, index) = (panel.selectButtons[i], i);
            button.Label!.Text = answers[i];
            button.Owner.Active = true;
            button.Clicked = () => Finish(index);
        }
    }
}

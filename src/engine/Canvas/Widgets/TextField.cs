/*
 * Turns pointer, key and input method events into edits of a TextEntry, which holds the text, the
 * caret and the selection. What it holds then goes out through Show to the label, the placeholder
 * and the TextCaret; where the text itself changed, Report does this and then tells Changed. Focus
 * is asked for at the InputRouter, and IsFocused changes only when OnFocus is called. Until a
 * Display is taken, on waking or when one is assigned later, edits stay in the entry and nothing
 * is drawn.
 */
namespace Engine;

/// <summary>A text that players write. While it has the focus it gets all keys.</summary>
public class TextField : Control, IClickHandler, IDragHandler, IKeyHandler
{
    private readonly TextEntry entry = new();
    private TextCaret? caret;
    /// <summary>
    /// The x that Up and Down aim for, in the coordinates of the label's block. NaN means that the
    /// next such move starts from the caret's own x.
    /// </summary>
    private float wantedX = float.NaN;

    /// <summary>Shows what is written.</summary>
    public Label Display
    {
        get;
        set
        {
            field = value;
            if (Awoken)
                TakeDisplay();
        }
    } = null!;

    /// <summary>Seen as long as nothing is written.</summary>
    public Label? Placeholder { get; set; }

    public string Text
    {
        get => entry.Text;
        set
        {
            if (value == entry.Text)
                return;
            entry.Set(value ?? "");
            Report();
        }
    }

    /// <summary>Shows dots, and lets nothing be copied.</summary>
    public bool IsPassword { get; set; }

    /// <summary>Enter begins a new line.</summary>
    public bool IsMultiline { get; set; }

    /// <summary>How many characters fit in; 0 sets no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>Stands in for the field's picture while it has the focus.</summary>
    public Sprite? FocusPicture { get; set; }

    public Color SelectionColor { get; set; } = new(0.24f, 0.56f, 0.5f, 0.4f);

    /// <summary>After every change, by the player or by code.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Enter was pressed in a field of one line.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>The player went elsewhere.</summary>
    public Action<string>? FocusLost { get; set; }

    public bool IsFocused { get; private set; }

    private protected override Sprite? OwnPicture => IsFocused ? FocusPicture : null;

    bool IDragHandler.DragsAtOnce => true;

    public void TakeFocus() => World.System<InputRouter>().SetFocus(this);

    /// <summary>
    /// What was still being composed is dropped before Show, so it vanishes from the label.
    /// FocusLost comes last, when IsFocused is already false and the display is up to date.
    /// </summary>
    void IKeyHandler.OnFocus(bool focused)
    {
        IsFocused = focused;
        if (!focused)
        {
            entry.Compose("");
            Input.TextArea = null;
        }
        Show();
        if (!focused)
            EngineConsole.Guard(FocusLost, Text);
    }

    public override void OnPress(PointerEvent e)
    {
        base.OnPress(e);
        if (e.Button != 0 || !IsUsable)
            return;
        TakeFocus();
        SetCaret(e, select: false);
    }

    public virtual void OnDrag(PointerEvent e)
    {
        // The press has set the fixed end of the selection, and dragging moves only the caret.
        // Without focus there was no such press to continue.
        if (e.Button == 0 && IsFocused)
            SetCaret(e, select: true);
    }

    public virtual void OnClick(PointerEvent e)
    {
        if (e.Clicks < 2 || !IsFocused)
            return;
        entry.SelectAll();
        Show();
    }

    void IKeyHandler.OnKey(InputEvent e, HeldKeys held)
    {
        // Compared afterwards, since many keys only move the caret. Composing can change the text
        // too: its first characters take the place of what is selected.
        var before = Text;
        switch (e.Kind)
        {
            case InputKind.Text:
                Write(e.Text);
                break;
            case InputKind.Composing:
                entry.Compose(e.Text);
                break;
            // The keys belong to the input method until it is done.
            case InputKind.KeyDown when entry.Composing.Length == 0:
                Obey(e.Key, held);
                break;
            default:
                return;
        }
        if (Text != before)
            Report();
        else
            Show();
    }

    protected internal override void OnWake()
    {
        if (!Display.IsGone())
            TakeDisplay();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (IsFocused)
            World.System<InputRouter>().SetFocus(null);
    }

    protected internal override void OnUpdate()
    {
        base.OnUpdate();
        // Renewed at each update, because the caret's place in the window also moves with the
        // canvas or the field.
        if (IsFocused)
            Input.TextArea = caret?.InWindow;
    }

    private void TakeDisplay()
    {
        Display.HasMarkup = false;
        Display.IsClipped = true;
        Display.Style = Display.Style with { Wrap = IsMultiline };
        caret = Display.Owner.GetOrAdd<TextCaret>();
        Show();
    }

    private void Obey(Key key, HeldKeys held)
    {
        var select = held.HasFlag(HeldKeys.Shift);
        var up = key is Key.Up or Key.Down ? wantedX : float.NaN;
        switch (key)
        {
            case Key.Left:
                // Without Shift a selection collapses to its edge instead of moving on from the
                // caret: with 2 to 5 selected, Left goes to 2 and Right to 5.
                entry.MoveTo(select || entry.Start == entry.End ? entry.Before(entry.Caret) : entry.Start, select);
                break;
            case Key.Right:
                entry.MoveTo(select || entry.Start == entry.End ? entry.After(entry.Caret) : entry.End, select);
                break;
            // Has to stand before the next two cases, which take Up and Down as Home and End in a
            // field of one line.
            case Key.Up or Key.Down when IsMultiline:
                up = MoveLine(key == Key.Up ? 1 : -1, select);
                break;
            case Key.Home or Key.Up:
                entry.MoveTo(0, select);
                break;
            case Key.End or Key.Down:
                entry.MoveTo(Text.Length, select);
                break;
            case Key.Backspace or Key.Delete:
                entry.Erase(before: key == Key.Backspace);
                break;
            case Key.Enter when IsMultiline:
                Write("\n");
                break;
            case Key.Enter:
                EngineConsole.Guard(Submitted, Text);
                break;
            case Key.Escape:
                World.System<InputRouter>().SetFocus(null);
                break;
            case Key.Tab:
                GoToNext(select ? -1 : 1);
                break;
            case Key.A when held.HasFlag(HeldKeys.Control):
                entry.SelectAll();
                break;
            case Key.C or Key.X when held.HasFlag(HeldKeys.Control) && !IsPassword && entry.Start < entry.End:
                Input.Clipboard.Text = entry.Selected;
                // Something is selected here, so Erase takes away just that and its argument
                // doesn't matter.
                if (key == Key.X)
                    entry.Erase(before: true);
                break;
            case Key.V when held.HasFlag(HeldKeys.Control):
                Write(Input.Clipboard.Text);
                break;
        }
        // Stored only now, because MoveLine still reads the old value. Any key but Up and Down
        // leaves NaN.
        wantedX = up;
    }

    /// <summary>
    /// The limit counts UTF-16 units, after the selection is taken off: with a limit of 5, a text
    /// of 4 and 1 selected, 2 units fit.
    /// </summary>
    private void Write(string text) => entry.Replace(Cleaned(text), MaxLength > 0 ? MaxLength : int.MaxValue);

    private string Cleaned(string text)
    {
        // Comes before the filter, which would otherwise drop a lone carriage return instead of
        // keeping it as a line break.
        text = text.ReplaceLineEndings("\n");
        foreach (var character in text)
        {
            if (char.IsControl(character) && !(character == '\n' && IsMultiline))
                return string.Concat(text.Where(one => !char.IsControl(one) || (one == '\n' && IsMultiline)));
        }
        return text;
    }

    /// <summary>Goes up or down and keeps its distance from the left, over short lines too.</summary>
    private float MoveLine(int up, bool select)
    {
        var block = Display.Block;
        var here = block.PlaceOf(entry.Caret);
        var x = float.IsNaN(wantedX) ? here.x : wantedX;
        entry.MoveTo(block.CharacterAt(new(x, here.Center.y + up * here.height)), select);
        return x;
    }

    private void SetCaret(PointerEvent e, bool select)
    {
        // The label draws its text moved by Nudge, so this is taken off again to get a point in
        // the block: at a Nudge of -40, x 10 means 50.
        entry.MoveTo(Display.Block.CharacterAt(Canvas.PointIn(Display.Rect, e.Position) - Display.Nudge), select);
        Show();
    }

    private void GoToNext(int by)
    {
        var fields = (Owner.GetAbove<Canvas>()?.Root.Owner ?? Owner).AllBelow<TextField>();
        // This field stays in the list even if it is no longer usable, so that IndexOf finds it.
        fields.RemoveAll(field => field != this && !(field.IsActive && field.IsUsable));
        // Adding the count keeps the index from going negative: from the first of 3, a step back
        // gives (0 - 1 + 3) % 3 = 2, the last.
        fields[(fields.IndexOf(this) + by + fields.Count) % fields.Count].TakeFocus();
    }

    private void Report()
    {
        Show();
        EngineConsole.Guard(Changed, Text);
    }

    private void Show()
    {
        // Code may write into it before it has ever been active.
        if (caret.IsGone())
            return;
        var shown = entry.Shown;
        // One dot for each UTF-16 unit keeps places in the label equal to places in the entry,
        // which the caret and the pointer rely on.
        Display.Text = IsPassword ? new string('●', shown.Length) : shown;
        if (Placeholder.Alive() is { } placeholder)
            placeholder.Owner.Active = shown.Length == 0;
        // Comes after the label has its new text, because the caret measures the label's block to
        // decide how far to shift it.
        caret.Show(Display, IsFocused ? entry : null, SelectionColor);
    }
}

namespace Engine;

/// <summary>One of several choices; a list of all opens when it is clicked.</summary>
public class DropDown : Control, IClickHandler
{
    /// <summary>In front of every window.</summary>
    private const int Front = 30_000;

    private readonly List<Toggle> entries = [];
    private SceneObject? cover;
    private (Vector2 Place, Vector2 Size) listThen;
    private int index;

    public List<string> Options { get; set; } = [];

    /// <summary>The choice that holds, counted from 0.</summary>
    public int Index
    {
        get => index;
        set
        {
            if (index == value)
                return;
            index = value;
            ShowChoice();
            EngineConsole.Guard(Changed, value);
        }
    }

    /// <summary>After every change, by the player or by code.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Shows the choice that holds.</summary>
    public Label Caption { get; set; } = null!;

    /// <summary>Hidden until it opens.</summary>
    public SceneObject List { get; set; } = null!;

    /// <summary>In the list, the pattern for its entries. The text below it shows the option.</summary>
    public Toggle Entry { get; set; } = null!;

    public bool IsOpen => cover is not null;

    public virtual void OnClick(PointerEvent e)
    {
        if (e.Button == 0 && IsUsable)
            Open();
    }

    protected internal override void OnWake()
    {
        List.Alive()?.Active = false;
        ShowChoice();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    public void Open()
    {
        if (IsOpen || Owner.GetAbove<Canvas>() is not { } canvas)
            return;
        // Out of all masks, and over a cover that catches the clicks beside it.
        cover = new("open list", canvas.Root.Transform);
        cover.Rect.Stretch();
        var layer = cover.Add<Canvas>();
        (layer.OwnOrder, layer.Order) = (true, Front);
        cover.Add<EventTrigger>().On(PointerEventKind.Click, _ => Close());
        var size = List.Rect.Size;
        listThen = (List.Rect.AnchoredPosition, List.Rect.SizeDelta);
        List.Transform.SetParent(cover.Transform);
        List.Rect.Size = size;
        List.Active = true;

        Entry.Owner.Active = false;
        for (var i = 0; i < Options.Count; i++)
        {
            var option = i;
            var entry = Entry.Instantiate(Entry.Transform.Parent);
            entry.Group = null;
            entry.Label?.Text = Options[i];
            entry.IsOn = i == index;
            entry.Changed += _ => Choose(option);
            entry.Owner.Active = true;
            entries.Add(entry);
        }
        var below = -List.Rect.WorldRect.y;
        if (below > 0)
            List.Transform.Position += new Vector3(0, below);
    }

    public void Close()
    {
        if (cover is null)
            return;
        foreach (var entry in entries)
            entry.Owner.Destroy();
        entries.Clear();
        List.Active = false;
        List.Transform.SetParent(Transform, keepWorld: false);
        (List.Rect.AnchoredPosition, List.Rect.SizeDelta) = listThen;
        cover.Destroy();
        cover = null;
    }

    private void Choose(int option)
    {
        Close();
        Index = option;
    }

    private void ShowChoice()
    {
        if (index >= 0 && index < Options.Count)
            Caption.Alive()?.Text = Options[index];
    }
}

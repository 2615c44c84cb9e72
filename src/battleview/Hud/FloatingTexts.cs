namespace K7.BattleGUI;

/// <summary>Lets damage, healing and states fly up over the field.</summary>
public sealed class FloatingTexts : Component
{
    private const int Most = 40;
    private const float Gap = 1.05f;

    /// <summary>Where a text may go when others are in its way, in its own widths and heights.</summary>
    private static readonly Vector2[] places =
    [
        default, new(0, 1), new(1, 0), new(-1, 0), new(1, 1), new(-1, 1), new(0, 2), new(1, 2), new(-1, 2), new(0, 3), new(1, 3), new(-1, 3),
        new(2, 0), new(-2, 0), new(2, 1), new(-2, 1), new(0, 4), new(1, 4), new(-1, 4), new(0, 5), new(1, 5), new(-1, 5),
    ];

    private readonly List<FloatingText> texts = [];
    private int next;

    public FloatingText m_FloatingText = null!;

    /// <param name="style">"critical" is larger than "text" and "state_text".</param>
    public void Add(string text, Vector3 place, string style)
    {
        if (text.Length == 0)
            return;
        var it = Free();
        it.Show(text, place, style == "critical" ? 1.5f : 1);
        foreach (var step in places)
        {
            var room = it.Room with { x = it.Room.x + step.x * Gap * it.Room.width, y = it.Room.y + step.y * Gap * it.Room.height };
            if (IsTaken(room, it))
                continue;
            it.MoveTo(room);
            return;
        }
    }

    private bool IsTaken(Rect room, FloatingText by)
    {
        foreach (var text in texts)
            if (text != by && text.Owner.Active && text.Way.Touches(room))
                return true;
        return false;
    }

    /// <summary>One that has flown; when all are under way, the oldest.</summary>
    private FloatingText Free()
    {
        foreach (var text in texts)
        {
            if (!text.Owner.Active)
                return text;
        }
        if (texts.Count == Most)
            return texts[next++ % Most];
        texts.Add(m_FloatingText.Instantiate(Transform));
        return texts[^1];
    }
}

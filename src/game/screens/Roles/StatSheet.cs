namespace QinglanValley;

/// <summary>Shows a text of lines such as "生命：4280" as a table with signs. Lines without a value stand together as they are.</summary>
public sealed class StatSheet : Component
{
    private readonly List<StatRow> rows = [];
    private readonly List<Label> notes = [];
    private int usedRows, usedNotes;

    /// <summary>The pattern for a line with a value.</summary>
    public StatRow m_Row = null!;

    /// <summary>The pattern for other lines.</summary>
    public Label m_Note = null!;

    public List<StatSign> Signs { get; set; } = [];

    [NotAuthored]
    public string Text
    {
        get;
        set
        {
            field = value;
            Fill(value);
        }
    } = "";

    private void Fill(string text)
    {
        usedRows = usedNotes = 0;
        Label? note = null;
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var colon = line.IndexOf('：', StringComparison.Ordinal);
            if (colon < 0 || line.AsSpan(0, colon).Contains(':'))
            {
                if (note is null)
                    (note = Next(notes, m_Note, ref usedNotes)).Text = line;
                else
                    note.Text += "\n" + line;
                continue;
            }
            note = null;
            var row = Next(rows, m_Row, ref usedRows);
            (row.m_Name.Text, row.m_Value.Text) = (line[..colon], line[(colon + 1)..]);
            row.m_Sign.Sprite = Signs.Find(sign => sign.Name == row.m_Name.Text)?.Sign;
            row.m_Sign.Enabled = row.m_Sign.Sprite is not null;
        }
        Rest(rows, usedRows);
        Rest(notes, usedNotes);
    }

    private static T Next<T>(List<T> made, T pattern, ref int used) where T : Component
    {
        if (used == made.Count)
            made.Add(pattern.Instantiate(pattern.Transform.Parent));
        var next = made[used++];
        next.Owner.Active = true;
        next.Transform.SetLast();
        return next;
    }

    private static void Rest<T>(List<T> made, int used) where T : Component
    {
        foreach (var left in made[used..])
            left.Owner.Active = false;
    }
}

/// <summary>A line of a <see cref="StatSheet"/>.</summary>
public sealed class StatRow : Component
{
    public Image m_Sign = null!;
    public Label m_Name = null!;
    public Label m_Value = null!;
}

/// <summary>The sign that stands before a value.</summary>
public sealed class StatSign
{
    public string Name = "";
    public Sprite Sign = null!;
}

namespace K7.BattleGUI;

/// <summary>Lets damage, healing and states fly up over the field.</summary>
public sealed class FloatingTexts : Component
{
    private const int Most = 40;

    private readonly List<FloatingText> texts = [];
    private int next;

    public FloatingText m_FloatingText = null!;

    /// <param name="style">"critical" is larger than "text" and "state_text".</param>
    public void Add(string text, Vector3 place, string style)
    {
        if (text.Length == 0)
            return;
        Free().Show(text, place, style == "critical" ? 1.5f : 1);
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

namespace ContentBuild;

/// <summary>What a value is for: the object it belongs to, if any, and the way to its member, "MessageBox.m_Lines[2].Text".</summary>
internal sealed record Spot(Part? Owner, string Member)
{
    public Spot In(string member) => this with { Member = $"{Member}.{member}" };
    public Spot At(int index) => this with { Member = $"{Member}[{index}]" };

    /// <summary>The same for messages about something written in the file of <paramref name="root"/>.</summary>
    public string From(Part root) => Owner?.Prefix(root) + Member;
}

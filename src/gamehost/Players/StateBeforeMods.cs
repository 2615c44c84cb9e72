namespace GameHost.Players;

/// <summary>All that belonged to a player when some mods came.</summary>
internal sealed record StateBeforeMods
{
    public required int Id { get; init; }

    /// <summary>With what tells their files from those of others: "qinglan#lantern_feast#1.0#…".</summary>
    public required List<string> Mods { get; init; }

    /// <summary>In seconds since 1970.</summary>
    public required long Since { get; init; }

    public required string Save { get; init; }
    public required List<RecordRow> Records { get; init; }

    /// <summary>His place in ranked matches, if he had one.</summary>
    public required RankUser? Rank { get; init; }

    /// <summary>His place and his team in the arena.</summary>
    public LeitaiInfo? Arena { get; init; }
}

namespace GameHost.Players;

/// <summary>All that belonged to a player when some mods came.</summary>
internal sealed record StateBeforeMods
{
    public required int Id { get; init; }

    /// <summary>All that he had from then on.</summary>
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

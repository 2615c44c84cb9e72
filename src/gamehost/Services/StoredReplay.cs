namespace GameHost.Services;

/// <summary>A ranked match that can be watched again.</summary>
public sealed class StoredReplay
{
    /// <summary>As older hosts kept it.</summary>
    public byte[]? Data { get; set; }

    /// <summary>The same, packed: a minute has some megabytes.</summary>
    public byte[]? Zip { get; set; }

    public ClientTeamInfo? TeamA { get; set; }
    public ClientTeamInfo? TeamB { get; set; }

    public RankRecordDTO Open() => new() { data = Zip is null ? Data : KXPackTool.DeDeflateZip(Zip), teamA = TeamA, teamB = TeamB };
}

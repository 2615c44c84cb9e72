namespace GameHost.Services;

/// <summary>A ranked match that can be watched again.</summary>
public sealed class StoredReplay
{
    public byte[]? Data { get; set; }
    public ClientTeamInfo? TeamA { get; set; }
    public ClientTeamInfo? TeamB { get; set; }

    public RankRecordDTO Open() => new() { data = Data, teamA = TeamA, teamB = TeamB };
}

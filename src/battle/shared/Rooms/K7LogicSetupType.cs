namespace K7.BattleSystem.ServerShared;

/// <summary>How a battle room is set up.</summary>
public sealed class K7LogicSetupType
{
    public int MaxUserCount { get; set; }
    public string? HeartBeatURL { get; set; }
    public string? Token { get; set; }
    public string? KCPSummarySendURL { get; set; }

    /// <summary>A room without players ends after so many milliseconds.</summary>
    public int NoUserExpiredMS { get; set; }
}

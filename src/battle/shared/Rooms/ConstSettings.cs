namespace K7.BattleSystem.ServerShared;

/// <summary>What players and battle rooms have agreed on.</summary>
public static class ConstSettings
{
    public const string ROOM_LOGIC_KEY = "K7-V0.0.1";
    public const int HeartBeatIntervalSeconds = 10;

    /// <summary>In milliseconds.</summary>
    public const int RoundTime = 600000;
    public const int DropIfNotAliveTime = 300;
}

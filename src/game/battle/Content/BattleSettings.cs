using System.Globalization;

namespace K7.BattleSystem;

/// <summary>The numbers of battles that aren't anybody's own, from the table of settings.</summary>
public static class BattleSettings
{
    private static readonly Lock gate = new();
    private static bool isInited;

    /// <summary>A team draws while it holds fewer cards.</summary>
    public static int MaxHandCard { get; private set; } = 4;

    // Seconds until a team without a player plays its first card, and between its thoughts.
    public static float AIStartTime { get; private set; } = 2;
    public static float AIThinkDuration { get; private set; } = 0.5f;

    // A side without a hero on the field pays from its souls: not before this time, once in so many seconds, this share.
    public static float SoulPunishTime { get; private set; } = 5;
    public static float SoulPunishDuration { get; private set; } = 1;
    public static float SoulPunishPerSrc { get; private set; } = 1;

    /// <summary>No battle asks for it.</summary>
    public static float SoulCostByRoleRecover { get; private set; } = 1;

    /// <summary>The share of its souls that a side loses with a hero.</summary>
    public static float SoulCostPerRoleDead { get; private set; } = 0.05f;

    /// <summary>The share of its hit points with which a hero stands up again.</summary>
    public static float MinHpNeedForRoleRevive { get; private set; } = 0.3f;

    // Seconds between the thoughts of a role, and between its looks for a way.
    public static float ActionDuration { get; private set; } = 0.02f;
    public static float PathFindDuration { get; private set; } = 0.5f;

    // No battle asks for these two.
    public static float InfiniteTowerHpLevelRate { get; private set; } = 100;
    public static float InfiniteTowerDpsLevelRate { get; private set; } = 2;

    /// <summary>Reads them once. What has no row stays as it is.</summary>
    public static void InitData()
    {
        lock (gate)
        {
            if (isInited)
                return;
            MaxHandCard = Int(nameof(MaxHandCard), MaxHandCard);
            AIStartTime = Float(nameof(AIStartTime), AIStartTime);
            AIThinkDuration = Float(nameof(AIThinkDuration), AIThinkDuration);
            SoulPunishTime = Float(nameof(SoulPunishTime), SoulPunishTime);
            SoulPunishDuration = Float(nameof(SoulPunishDuration), SoulPunishDuration);
            SoulPunishPerSrc = Float(nameof(SoulPunishPerSrc), SoulPunishPerSrc);
            SoulCostByRoleRecover = Float(nameof(SoulCostByRoleRecover), SoulCostByRoleRecover);
            SoulCostPerRoleDead = Float(nameof(SoulCostPerRoleDead), SoulCostPerRoleDead);
            MinHpNeedForRoleRevive = Float(nameof(MinHpNeedForRoleRevive), MinHpNeedForRoleRevive);
            ActionDuration = Float(nameof(ActionDuration), ActionDuration);
            PathFindDuration = Float(nameof(PathFindDuration), PathFindDuration);
            InfiniteTowerHpLevelRate = Float(nameof(InfiniteTowerHpLevelRate), InfiniteTowerHpLevelRate);
            InfiniteTowerDpsLevelRate = Float(nameof(InfiniteTowerDpsLevelRate), InfiniteTowerDpsLevelRate);
            isInited = true;
        }
    }

    /// <summary>-1 when there is no such setting.</summary>
    public static int GetIntVal(string key) => Int(key, -1);

    /// <summary>-1 when there is no such setting.</summary>
    public static float GetFloatVal(string key) => Float(key, -1);

    public static string GetVal(string key)
    {
        if (ConfigTable.Get<BattleSettingBean>(key) is { } row)
            return row.Val ?? "";
        DefaultLogger.One.Error("GameSettingBean:" + key + "不存在");
        return "";
    }

    private static int Int(string key, int missing) =>
        GetVal(key) is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : missing;

    private static float Float(string key, float missing) =>
        GetVal(key) is { Length: > 0 } text ? float.Parse(text, CultureInfo.InvariantCulture) : missing;
}

namespace GameHost.Rules;

/// <summary>What a player has done, and what the host remembers of it.</summary>
internal static class Progress
{
    /// <summary>Adds to what the player has done, by the name that achievements give it.</summary>
    public static void Count(this GameData data, string name, long count = 1)
    {
        if (count > 0)
            data.AchievementCounter[name] = Sums.Add(data.AchievementCounter.ValueOr(name, 0), count);
    }

    /// <summary>A number among the player's key values; 0 when there is none.</summary>
    public static int Number(this GameData data, string key) => int.TryParse(data.GetKeyValues(key), CultureInfo.InvariantCulture, out var number) ? number : 0;
}

/// <summary>What the levels of a player's valley bring, each once.</summary>
internal static class LevelRewards
{
    /// <returns>Nothing when he has it already, or isn't there yet.</returns>
    public static List<BonusDTO> Give(Host host, GameData data, int level, Grants grants)
    {
        if (host.Content.LevelRewards.Find(node => node.PlayerLevel == level) is not { } node || data.Level < level
            || host.Records.Get<LevelUpgradeRecord>(data.Uid, level) is not null)
            return [];
        host.Records.Put(data.Uid, level, new LevelUpgradeRecord
        {
            Id = host.Records.NextId<LevelUpgradeRecord>(), Uid = data.Uid, Level = level, Bonus = node.Bonus,
        });
        return grants.Give(data, node.Bonus);
    }
}

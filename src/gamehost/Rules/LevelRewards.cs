namespace GameHost.Rules;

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

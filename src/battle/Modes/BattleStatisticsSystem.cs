namespace K7.BattleSystem;

/// <summary>What each role does in the battle, by its id. Only those are counted who came onto the field.</summary>
public sealed class BattleStatisticsSystem(BattleInstance battle) : BattleSystemBase(battle)
{
    private readonly StatisticsInfo info = new();

    public Dictionary<int, float> SubDurationMap => info.SubDurationMap;
    public Dictionary<int, int> UsageCountMap => info.UsageCountMap;
    public Dictionary<int, float> DamageMap => info.DamageMap;
    public Dictionary<int, float> HitMap => info.HitMap;
    public Dictionary<int, float> HealMap => info.HealMap;
    public Dictionary<int, float> ShieldMap => info.ShieldMap;
    public Dictionary<int, int> KillMap => info.KillMap;
    public Dictionary<int, int> ReviveMap => info.ReviveMap;
    public Dictionary<int, float> CostSoulMap => info.CostSoulMap;

    public void AddWatcher(int uid)
    {
        SubDurationMap[uid] = DamageMap[uid] = HitMap[uid] = HealMap[uid] = ShieldMap[uid] = CostSoulMap[uid] = 0;
        UsageCountMap[uid] = KillMap[uid] = ReviveMap[uid] = 0;
    }

    /// <summary>As it stands; it goes on counting.</summary>
    public StatisticsInfo CreateStatisticsInfo() => info;
}

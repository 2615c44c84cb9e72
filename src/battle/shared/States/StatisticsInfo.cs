namespace K7;

/// <summary>What each role did in a battle, by its id.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class StatisticsInfo : IBattleInfo
{
    /// <summary>Seconds on the field.</summary>
    public Dictionary<int, float> SubDurationMap = [];
    public Dictionary<int, int> UsageCountMap = [];
    public Dictionary<int, float> DamageMap = [];

    /// <summary>Damage taken.</summary>
    public Dictionary<int, float> HitMap = [];
    public Dictionary<int, float> HealMap = [];
    public Dictionary<int, float> ShieldMap = [];
    public Dictionary<int, int> KillMap = [];
    public Dictionary<int, int> ReviveMap = [];
    public Dictionary<int, float> CostSoulMap = [];
}

/*
 * Keeps running sums for a battle, one map per kind of figure, keyed by role id. AddWatcher must
 * come first: it puts a zero entry for the id into each map, and AddIfWatched adds to entries that
 * exist and drops amounts for other ids. The maps belong to one StatisticsInfo, which
 * CreateStatisticsInfo hands out itself, so its holder sees later sums too.
 */
using System.Numerics;
using System.Runtime.InteropServices;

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
        // Calling this again for the same id sets its sums back to 0. The int maps have their own
        // chain, as a float result can't be assigned to them.
        SubDurationMap[uid] = DamageMap[uid] = HitMap[uid] = HealMap[uid] = ShieldMap[uid] = CostSoulMap[uid] = 0;
        UsageCountMap[uid] = KillMap[uid] = ReviveMap[uid] = 0;
    }

    /// <summary>As it stands; it goes on counting.</summary>
    public StatisticsInfo CreateStatisticsInfo() => info;

    /// <summary>Who dealt and who took how much damage, a line for each.</summary>
    public override string ToString()
    {
        return string.Join('\n', Lines(DamageMap, "造成伤害").Concat(Lines(HitMap, "承受伤害")));

        // Ids for which no role is found give no line; a summon's line begins with its master's
        // name.
        IEnumerable<string> Lines(Dictionary<int, float> map, string what) =>
            from entry in map
            let role = _battle.RoleHelper.Find(entry.Key)
            where role is not null
            select role.Stat.IsSummon ? $" - [来自{role.Summon.Master?.Name}]{role.Name}{what} : {entry.Value}" : $"{role.Name}{what} : {entry.Value}";
    }
}

internal static class StatisticsExts
{
    public static void AddIfWatched<T>(this Dictionary<int, T> map, int roleId, T amount) where T : struct, IAdditionOperators<T, T, T>
    {
        // One lookup gives a reference into the map, or a null reference for an unknown id, which
        // must be tested before use. A sum of 30 and an amount of 12 leave 42 in place.
        ref var sum = ref CollectionsMarshal.GetValueRefOrNullRef(map, roleId);
        if (!System.Runtime.CompilerServices.Unsafe.IsNullRef(ref sum))
            sum += amount;
    }
}

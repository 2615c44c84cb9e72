namespace K7.BattleSystem;

/// <summary>Calls a role, which lands after a while. One too many, and the first of them has to go.</summary>
public abstract class SummoningRole : Summoning
{
    private const float WholeBattle = 10000000000;

    /// <summary>0: as many as you like.</summary>
    public string? LimitCount { get; set; } = "0";

    /// <summary>What counts together, if not the same key.</summary>
    public string? LimitKey { get; set; }
    public string? Timeline { get; set; }

    /// <summary>The height from which the summoned falls. It lands after <see cref="LandDur"/>, and can't act for <see cref="BlockDur"/>.</summary>
    public string? StartH { get; set; } = "0";
    public string? LandDur { get; set; } = "0";
    public string? BlockDur { get; set; } = "0";

    protected void Summon(
        BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role, string key, int level,
        bool isBound, BattleRoleAttrDict? attributes, Action<BattleRoleInstance> prepare)
    {
        var at = At(battle, cast, role);
        var life = Float(LifeTime);
        MakeRoom(role.Team, key, Int(LimitCount));
        var unit = BattleRoleInstance.Create(battle, role.Team, key, level, true, LimitKey, true);
        unit.SummonInBattle(at, (int)life == -1 ? WholeBattle : life, Float(StartH), Float(LandDur), Float(BlockDur), false, attributes);
        prepare(unit);
        unit.Stat.Reset();
        role.Summon.Add(unit, isBound);
        battle.View.SyncTeamsAndRoles();
        unit.TakeSummonBonuses();
        battle.View.RolePlayTimeline(unit, Timeline, false);
    }

    private void MakeRoom(BattleTeamInstance team, string key, int limit)
    {
        var same = team.FightingRoleList.FindAll(
            unit => unit.Stat.IsSummon && (string.IsNullOrEmpty(LimitKey) ? unit.Key == key : unit.LimitKey == LimitKey));
        if (limit <= 0 || same.Count < limit)
            return;
        same[0].Stat.Hp = 0;
        same[0].Stat.CheckDeath();
    }
}

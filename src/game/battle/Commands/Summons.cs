namespace K7.BattleSystem;

/// <summary>Calls somebody or something to the field.</summary>
public abstract class Summoning : SkillCmd
{
    /// <summary>In seconds; -1 for the whole battle.</summary>
    public string? LifeTime { get; set; } = "-1";

    /// <summary>Where, if not at the cast's point.</summary>
    public string? SummonPos { get; set; }

    protected Vector2 At(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        string.IsNullOrEmpty(SummonPos) ? cast.TargetPos : BattleConvertor.GetTagPos(battle, cast, SummonPos, role);
}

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

[KXSkillCmd("summon")]
public sealed class Summon : SummoningRole
{
    public string? RoleKey { get; set; }

    /// <summary>A role to be copied, attributes and all. With "bind" in the word, the copy ends with it.</summary>
    public string? RoleTag { get; set; }

    /// <summary>"maxhp,100|dps,20".</summary>
    public string? AddtionalAttr { get; set; } = "";

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var original = string.IsNullOrEmpty(RoleKey) ? BattleConvertor.GetRoleInstance(battle, cast, RoleTag) : null;
        Summon(
            battle, cast, role, original?.Key ?? RoleKey ?? "", cast.CardLevel,
            original is not null && RoleTag!.Contains("bind"), original?.Attr.AttrDic, AddAttributes);
    }

    private void AddAttributes(BattleRoleInstance unit)
    {
        foreach (var part in (AddtionalAttr ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            var comma = part.IndexOf(',');
            unit.AddAttribute(part[..comma], Float(part[(comma + 1)..]));
        }
    }
}

/// <summary>Calls a role with the numbers that it is given.</summary>
[KXSkillCmd("summon_infinite_tower")]
public sealed class SummonInfiniteTower : SummoningRole
{
    public string? RoleArgs { get; set; }
    public string? RoleLevel { get; set; }
    public string? RoleHp { get; set; }
    public string? RoleDps { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        Summon(battle, cast, role, RoleArgs ?? "", Int(RoleLevel), false, null, unit =>
        {
            unit.AddAttribute("maxhp", Float(RoleHp) - unit.Attr.MaxHp);
            unit.AddAttribute("dps", Float(RoleDps) - unit.Attr.DPS);
        });
}

/// <summary>Puts a thing on the field.</summary>
[KXSkillCmd("summon_item")]
public sealed class SummonItem : Summoning
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var item = BattleRoleInstance.CreateForBFItem(battle, Tar ?? "", role.Level, role.Team);
        item.SummonItemInBattle(At(battle, cast, role), Float(LifeTime), false);
        role.Summon.Add(item, isBound: false);
        battle.View.SyncTeamsAndRoles();
        battle.View.CreateRoleView(item);
    }
}

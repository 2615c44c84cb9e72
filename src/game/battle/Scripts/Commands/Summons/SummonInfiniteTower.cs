/*
 * Summons an unbound role at its own RoleLevel instead of the card's level, then adjusts its life
 * and damage before the stats are reset.
 */
namespace K7.BattleSystem;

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
            // Adds only the gap to the wanted number: with 300 already there and RoleHp "1000", it
            // adds 700.
            unit.AddAttribute("maxhp", Float(RoleHp) - unit.Attr.MaxHp);
            unit.AddAttribute("dps", Float(RoleDps) - unit.Attr.DPS);
        });
}

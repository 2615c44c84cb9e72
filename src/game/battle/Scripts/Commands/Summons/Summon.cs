/*
 * Summons a role by its key or as a copy of one on the field, and adds extra attributes to it. The
 * shared Summon calls AddAttributes once the unit is in battle but before its stats are reset.
 */
namespace K7.BattleSystem;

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
        // RoleKey wins: RoleTag is looked up only when RoleKey is empty.
        var original = string.IsNullOrEmpty(RoleKey) ? BattleConvertor.GetRoleInstance(battle, cast, RoleTag) : null;
        Summon(
            battle, cast, role, original?.Key ?? RoleKey ?? "", cast.CardLevel,
            original is not null && RoleTag!.Contains("bind"), original?.Attr.AttrDic, AddAttributes);
    }

    private void AddAttributes(BattleRoleInstance unit)
    {
        foreach (var part in (AddtionalAttr ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            // Splits at the first comma: "maxhp,1,200" adds 1200 to "maxhp". A part without a
            // comma throws.
            var comma = part.IndexOf(',');
            unit.AddAttribute(part[..comma], Float(part[(comma + 1)..]));
        }
    }
}

namespace K7.BattleSystem;

/// <summary>Adds to an attribute of a role for the rest of the battle.</summary>
[KXSkillCmd("add_attr")]
public sealed class AddAttr : SkillCmd
{
    public string? VarKey { get; set; }
    public string? VarVal { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Affix.AddAffix(new(BattleAffixInstance.Attribute, VarKey + "#" + VarVal, "CMD"));
}

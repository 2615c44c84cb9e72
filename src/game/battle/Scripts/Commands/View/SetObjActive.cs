/*
 * Passes ObjName to the view's show or hide call for the role, as Active says; a script that
 * leaves Active out hides the part, since it starts as false.
 */
namespace K7.BattleSystem;

/// <summary>Shows or hides a part of a role.</summary>
[KXSkillCmd("set_obj_active")]
public sealed class SetObjActive : SkillCmd
{
    public string? ObjName { get; set; }
    public bool Active { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (Active)
            battle.View.RoleShowObj(role, ObjName);
        else
            battle.View.RoleHideObj(role, ObjName);
    }
}

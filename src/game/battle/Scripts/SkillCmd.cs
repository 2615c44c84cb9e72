using System.Reflection;

namespace K7.BattleSystem;

/// <summary>
/// A command of the skill scripts. It is made anew for each line that runs, with the line's arguments as its public
/// properties, and never waits: what lasts asks the battle to call it back.
/// </summary>
public abstract class SkillCmd
{
    /// <summary>Names the role that it is about: "caster", "target" …</summary>
    public string? Src { get; set; }

    /// <summary>Does nothing when there is no such role.</summary>
    public virtual void Execute(BattleInstance battle, in BattleCastContext cast)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Src) is { } role)
            Execute(battle, cast, role);
    }

    protected abstract void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role);

    protected static float Float(string? text) => BattleNumbers.Float(text);
    protected static int Int(string? text) => BattleNumbers.Int(text);
    protected static double Double(string? text) => BattleNumbers.Double(text);
}

/// <summary>All commands of the skill scripts, by the word that calls them.</summary>
public static class SkillCmdManager
{
    public static IReadOnlyDictionary<string, Type> CmdDict { get; } = typeof(SkillCmd).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(SkillCmd)) && !type.IsAbstract)
        .ToDictionary(type => type.GetCustomAttribute<KXSkillCmdAttribute>()!.caseName);

    /// <summary>Remembers somebody on the field under a word that later lines of the role may use.</summary>
    public static void SelectRole(BattleInstance battle, BattleRoleInstance cmdRole, string? selRoleTag, string? filterRoleInfo, bool isEnemy)
    {
        var roles = battle.RoleHelper.GetFightingRoleList();
        roles.RemoveAll(role => role == cmdRole || role.Team == cmdRole.Team == isEnemy);
        if (BattleConvertor.FilterRoles(cmdRole, roles, filterRoleInfo) is [var chosen, ..])
            cmdRole.Skill.SelectedRoles[selRoleTag ?? ""] = chosen;
    }
}

using System.Reflection;

namespace K7.BattleSystem;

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

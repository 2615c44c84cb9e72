namespace K7.BattleSystem.Utility;

/// <summary>Between whom the variables of a text are read.</summary>
internal struct RuntimeScope
{
    public BattleInstance Battle;
    public BattleRoleInstance? Caster;
    public BattleRoleInstance? Target;
    public IBattleCastSource? Source;
    public int Level;

    /// <summary>Whose variable it is: the caster's, unless the text names somebody.</summary>
    public BattleRoleInstance? Subject;

    public readonly BattleRoleInstance Role => Subject ?? throw Missing("角色");
    public readonly BattleRoleInstance Other => Target ?? throw Missing("目标");
    public readonly BattleSkillInstance Skill => Source as BattleSkillInstance ?? throw Missing("招式");

    public static InvalidOperationException Missing(string what) => new($"变量需要的{what}不存在");
}

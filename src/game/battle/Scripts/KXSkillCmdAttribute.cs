namespace K7.BattleSystem.Utility;

/// <summary>The word that scripts call a command by.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXSkillCmdAttribute(string caseName) : Attribute
{
    public readonly string caseName = caseName;
}

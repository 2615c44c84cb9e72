namespace RV58.Server.Shared;

public static class SkillInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static SkillInstance? Generate(SPojoDomain domain, string key) => Skill.GetSkill(key) is { } row ? new(domain, row) : null;
}

namespace K7;

/// <summary>Whom a skill reaches.</summary>
public enum SkillCoverType
{
    TARGET = -2,
    SELF = -1,
    POINT = 0,
    LINE = 1,
    CIRCLE = 2,
    SCREEN = 3,
    ALL = 4,
    CROSS = 5,
}

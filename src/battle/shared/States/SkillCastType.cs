namespace K7;

/// <summary>How the target of a skill is chosen.</summary>
public enum SkillCastType
{
    NONE = -1,
    IN_PLACE = 0,
    ON_POINT = 1,
    SEL_FRIEND = 2,
    SEL_ENEMY = 3,
    SEL_RANGE_FRIEND = 4,
    SEL_RANGE_ENEMY = 5,
    SEL_ALL_FRIEND = 6,
    SEL_ALL_ENEMY = 7,
    ON_POINT_LINE = 8,
    SUB_OFFSIDE = 10,
    SUB_CENTER = 11,
}

namespace K7.BattleSystem;

public enum SkillType
{
    ATTACK = 0,
    AUTO = 1,

    /// <summary>An ultimate, which has a card.</summary>
    AOYI = 2,

    /// <summary>Cast by a role that enters the field.</summary>
    SUB_SKILL = 3,
    DART_SKILL = 4,
    CARD_SKILL = 9,
    OTHER_SKILL = 99,
}

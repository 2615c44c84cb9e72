namespace Scripts.GameMap.EventsGraph;

/// <summary>What can be asked of a flag. One that isn't there has no value, so only <see cref="NOT_CONTAINS"/> holds.</summary>
public enum FlagJudgeType
{
    CONTAINS = 0,
    NOT_CONTAINS = 1,
    GREATER_EQUAL = 2,
    LESS_EQUAL = 3,
    EQUAL = 4,
    GREATER = 5,
    LESS = 6,
}

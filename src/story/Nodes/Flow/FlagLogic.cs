/*
 * Joins several flags in K7NodeStoryFlag; an empty list holds under And, but not under Or.
 */
namespace Scripts.GameMap.EventsGraph;

public enum FlagLogic
{
    And = 0,
    Or = 1,
}

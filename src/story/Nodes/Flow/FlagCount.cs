/*
 * Chooses whether a flag node reads its single flag or its list.
 */
namespace Scripts.GameMap.EventsGraph;

public enum FlagCount
{
    Single = 0,
    Several = 1,
}

/*
 * Pairs a timeline with an index, as plain data without behaviour.
 */
namespace K7.BattleGUI;

public sealed class TimelineSkillPojo
{
    public int tempIndex;
    public Timeline? asset;
}

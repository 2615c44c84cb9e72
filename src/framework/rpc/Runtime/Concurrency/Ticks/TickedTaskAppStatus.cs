/*
 * Carries the task counts by name; CalcCount sums them into Now and returns the same object for
 * chaining.
 */
namespace KXFrameWork.Common;

public sealed class TickedTaskAppStatus
{
    public long Total { get; set; }
    public int Now { get; set; }
    public Dictionary<string, int> Tasks { get; set; } = [];

    public TickedTaskAppStatus CalcCount()
    {
        Now = Tasks.Values.Sum();
        return this;
    }
}

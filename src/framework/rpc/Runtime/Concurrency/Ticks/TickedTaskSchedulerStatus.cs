namespace KXFrameWork.Common;

public sealed class TickedTaskSchedulerStatus
{
    // Max is the most at once, Rejected what found no room.

    public int RegisterQueueMax { get; set; }
    public long RegisterQueueRejected { get; set; }
    public int ActionQueueMax { get; set; }
    public long ActionQueueRejected { get; set; }

    /// <summary>All that were ever offered.</summary>
    public long TaskTotal { get; set; }
    public int TaskMax { get; set; }
    public int TaskNow { get; set; }

    /// <summary>How many there are of each name.</summary>
    public Dictionary<string, int> Tasks { get; set; } = [];
}

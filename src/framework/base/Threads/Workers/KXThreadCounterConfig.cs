namespace KXFrameWork.Common;

/// <summary>Leaves out parts of what <see cref="KXThreadCounter"/> keeps. To be set before there is anything to count.</summary>
public static class KXThreadCounterConfig
{
    /// <summary>No counts by name.</summary>
    public static bool LockerDisabled { get; set; }

    /// <summary>No counts of work items and pool threads.</summary>
    public static bool CounterDisabled { get; set; }

    /// <summary>No times of work items.</summary>
    public static bool CostDisabled { get; set; }
}

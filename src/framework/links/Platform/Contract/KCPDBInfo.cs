/*
 * What GetKCPDbInfo answers: counters and write times of the storing, figures for the area lookup,
 * and data about the process itself.
 */
namespace KXFrameWork.Basalt.Support;

/// <summary>How the platform keeps the summaries of links.</summary>
public sealed class KCPDBInfo
{
    /// <summary>Why it doesn't.</summary>
    public string? Disabled { get; set; }

    /// <summary>
    /// The counters are nullable, so a figure that is missing can be told from one that is 0.
    /// </summary>
    public int? Posted { get; set; }
    public int? Queued { get; set; }
    public int? Wrote { get; set; }
    public int? MaxQueued { get; set; }
    public int? MaxBatch { get; set; }
    public int? LastBatch { get; set; }
    public string? MaxWriteCost { get; set; }
    public string? AvgWriteCost { get; set; }
    public string? MinWriteCost { get; set; }
    public string? WriteThread { get; set; }
    public string? AreaDisabled { get; set; }
    public int? AreaGot { get; set; }
    public int? AreaError { get; set; }
    public int? AreaActive { get; set; }
    public BasicAppInfo? App { get; set; }
}

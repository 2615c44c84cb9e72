namespace KXFrameWork.Common;

/// <summary>Records that go to the cloud log together.</summary>
public sealed class PutLogsRequest
{
    public required string Project { get; init; }
    public required string LogStore { get; init; }
    public required string Topic { get; init; }
    public required string Source { get; init; }
    public List<CloudLogRecord> LogItems { get; } = [];
}

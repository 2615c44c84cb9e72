namespace MLib;

/// <summary>How much of a stack trace goes into a log line.</summary>
public enum StackTraceUsage
{
    None = 0,
    WithoutSource = 1,
    WithSource = 2,
    Max = WithSource,
}

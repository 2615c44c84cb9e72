namespace KXFrameWork.Common;

/// <param name="Time">Seconds since 1970 (UTC).</param>
/// <param name="Fields">In this order, and a name can occur twice.</param>
public sealed record CloudLogRecord(uint Time, List<(string Key, string Value)> Fields);

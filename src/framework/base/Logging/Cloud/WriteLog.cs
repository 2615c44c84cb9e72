namespace KXFrameWork.Common;

/// <summary>An attempt to send a batch.</summary>
/// <param name="Time">Local.</param>
public sealed record WriteLog(DateTime Time, int LogCount, bool Success);

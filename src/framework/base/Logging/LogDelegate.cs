namespace KXFrameWork.Common;

/// <summary>One level of a logger, chosen once for a series of lines.</summary>
public delegate void LogDelegate(string format, params object?[] args);

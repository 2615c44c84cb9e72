namespace KXFrameWork.Common;

/// <param name="Text">The whole line, which can carry values of its own; see <see cref="LogWithKey"/>.</param>
public readonly record struct CloudLogLine(DateTime Time, string Logger, string Level, string? Text);

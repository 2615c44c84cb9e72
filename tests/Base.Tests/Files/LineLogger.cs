/*
 * Collects log messages in memory, so that tests can compare what the code under test has logged.
 * Each logging method, of whatever level, ends in Keep, which adds one line to Lines in call
 * order.
 */
namespace Base.Tests.Files;

/// <summary>A logger that keeps its lines, whatever their level.</summary>
internal sealed class LineLogger : IKXLogger
{
    public List<string> Lines { get; } = [];

    /// <summary>
    /// The level flags are there for callers that ask before logging. The methods here don't look
    /// at them, so turning one off doesn't stop its lines.
    /// </summary>
    public object? Final => null;
    public bool IsTraceEnabled { get; set; } = true;
    public bool IsDebugEnabled { get; set; } = true;
    public bool IsInfoEnabled { get; set; } = true;
    public bool IsWarnEnabled { get; set; } = true;
    public bool IsErrorEnabled { get; set; } = true;
    public bool IsFatalEnabled { get; set; } = true;

    public void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }
    public void Debug(string message) => Keep(message);
    public void Info(string message) => Keep(message);
    public void Error(string message) => Keep(message);
    public void Warn(string message) => Keep(message);
    public void Trace(string message, params object?[] args) => Keep(message, args);
    public void Debug(string message, params object?[] args) => Keep(message, args);
    public void Info(string message, params object?[] args) => Keep(message, args);
    public void Warn(string message, params object?[] args) => Keep(message, args);
    /// <summary>
    /// The exception isn't kept, here or in the other overloads that take one; a test sees just the
    /// message.
    /// </summary>
    public void Warn(Exception? e, string message, params object?[] args) => Keep(message, args);
    public void Error(Exception? e, string message, params object?[] args) => Keep(message, args);
    public void Error(string message, params object?[] args) => Keep(message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Keep(message, args);
    public void Fatal(string message, params object?[] args) => Keep(message, args);

    /// <summary>
    /// Calls without arguments arrive with an empty array and also pass through Eat.
    /// </summary>
    private void Keep(string message, params object?[] args) => Lines.Add(message.Eat(args));
}

/*
 * Prints log lines and keeps the text of errors until TakeErrors fetches them. GetLoggerInner
 * hands out Named loggers, which format a message and pass it to Write of the shared log. Other
 * lines steer the list: one that calls errors expected removes those since the last mark, and one
 * that starts with the success sign moves the mark to the end.
 */
namespace SelfTests.Runner;

/// <summary>Prints lines, and remembers errors.</summary>
public sealed class Log : KXLogManager
{
    private readonly List<string> errors = [];

    /// <summary>A success says of the errors since the one before whether they were meant.</summary>
    private int explained;

    private Log() { }

    public static Log Instance { get; } = new();

    /// <summary>Gets each line from Info on.</summary>
    public event Action<string>? Written;

    /// <summary>Those since the last call that no test has announced.</summary>
    public string[] TakeErrors()
    {
        lock (errors)
        {
            string[] taken = [.. errors];
            errors.Clear();
            // The mark is an index into the list; left above 0 after Clear, it would give
            // RemoveRange a negative count.
            explained = 0;
            return taken;
        }
    }

    protected override IKXLogger GetLoggerInner(string name) => new Named(this, name);

    private void Write(string name, KXLogLevel level, string text)
    {
        // With error A noted, a ₪ line sets the mark to 1; after B and C an expected line removes
        // two from index 1, and A stays.
        lock (errors)
            if (level >= KXLogLevel.Error)
                errors.Add(name + ": " + text);
            else if (text.Contains("属于期望", StringComparison.Ordinal))
                errors.RemoveRange(explained, errors.Count - explained);
            else if (text.StartsWith('₪'))
                explained = errors.Count;
        if (level < KXLogLevel.Info)
            return;
        // Runs outside the lock, so a slow handler doesn't keep other threads from noting errors.
        Written?.Invoke(text);
        Console.WriteLine($"{name,-12} {text}");
    }

    private sealed class Named(Log log, string name) : AbstractKXLogger
    {
        public override object Final => this;
        public override bool IsEnabled(KXLogLevel level) => level >= KXLogLevel.Info;
        public override void Enable(KXLogLevel level, bool on) { }

        public override void SetAPIFailBack(KXLogLevel level, string target, KXLogLevel level1) { }

        protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) =>
            log.Write(name, level, message.Eat(args) + (e is null ? "" : Environment.NewLine + e));
    }
}

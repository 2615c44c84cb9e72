using NLog;
using NLog.Config;

namespace KXFrameWork.Common;

/// <summary>
/// A logger of the package, one for each name, with what the package's own lacks: levels can be switched off, and a level
/// that has no target can go to the targets of another logger.
/// </summary>
internal sealed class NamedLog : Logger
{
    private static readonly LogLevel[] packageLevels =
        [LogLevel.Trace, LogLevel.Debug, LogLevel.Info, LogLevel.Warn, LogLevel.Error, LogLevel.Fatal];

    /// <summary>All loggers share the rules.</summary>
    private static readonly object settling = new();

    private readonly object changes = new();
    private readonly Dictionary<KXLogLevel, (string Name, KXLogLevel Level)> failBacks = [];
    private int targeted, silenced;

    public LogLevels Levels { get; } = new();

    internal static LogLevel ToPackage(KXLogLevel level) => packageLevels[(int)level];

    internal void Write(KXLogLevel level, Exception? e, string message, object?[] args)
    {
        if (!Levels.Has(level))
            return;
        if (failBacks.Count > 0)
            FailBack(level);
        Log(new LogEventInfo(ToPackage(level), Name, LogText.Format(message, args)) { Exception = e });
    }

    internal void Switch(KXLogLevel level, bool on)
    {
        lock (changes)
        {
            silenced = on ? silenced & ~LogLevels.Bit(level) : silenced | LogLevels.Bit(level);
            Update();
        }
    }

    internal void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1)
    {
        _ = (ToPackage(level), ToPackage(level1));
        lock (changes)
        {
            failBacks[level] = (name, level1);
            Update();
        }
    }

    protected override void OnLoggerReconfigured(EventArgs e)
    {
        base.OnLoggerReconfigured(e);
        lock (changes)
        {
            targeted = packageLevels.Select((level, i) => IsEnabled(level) ? 1 << i : 0).Sum();
            Update();
        }
    }

    private void Update() => Levels.Set((targeted | failBacks.Keys.Sum(LogLevels.Bit)) & ~silenced);

    /// <summary>Settled by the first line: from then on the level has the other logger's targets, or none for good.</summary>
    private void FailBack(KXLogLevel level)
    {
        (string Name, KXLogLevel Level) to;
        bool? found;
        lock (settling)
        {
            lock (changes)
                if (!failBacks.TryGetValue(level, out to))
                    return;
            found = TryAddRules(level, to);
            lock (changes)
            {
                failBacks.Remove(level);
                Update();
            }
        }
        if (found is true)
            Mini.Success("自动将Logger[{0}.{1}]设置为[{2}.{3}]", Name, level, to.Name, to.Level);
        else if (found is false)
            DefaultLogger.One.Fatal("MW配置错误，[{0}.{1}]不存在", to.Name, to.Level);
    }

    /// <summary>Null when the level has targets of its own, or nobody has any.</summary>
    private bool? TryAddRules(KXLogLevel level, (string Name, KXLogLevel Level) to)
    {
        if ((targeted & LogLevels.Bit(level)) != 0 || Factory.Configuration is not { } configuration)
            return null;
        var targets = configuration.LoggingRules
            .Where(rule => rule.NameMatches(to.Name) && rule.IsLoggingEnabledForLevel(ToPackage(to.Level)))
            .SelectMany(static rule => rule.Targets).Distinct().ToList();
        foreach (var target in targets)
            configuration.AddRule(new LoggingRule(Name, ToPackage(level), ToPackage(level), target));
        if (targets.Count > 0)
            Factory.ReconfigExistingLoggers();
        return targets.Count > 0;
    }
}

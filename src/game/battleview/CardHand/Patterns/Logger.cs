namespace Patterns;

/// <summary>Tells on the console what state machines do. Silent until somebody who looks for a fault switches it on.</summary>
public static class Logger
{
    private const char Period = '.';
    private const string OpenColor = "]: <color={0}><b>", CloseColor = "</b></color>";

    public static bool AreLogsEnabled { get; set; }

    public static void Log<T>(object? log, string colorName = "black", Type? type = null)
    {
        if (AreLogsEnabled)
            EngineConsole.Info(Line(typeof(T), log, colorName) + GetTypeName(type));
    }

    /// <summary>Without its namespace; empty for one that has none.</summary>
    public static string GetTypeName(Type? type) =>
        type?.FullName is { } name && name.LastIndexOf(Period) is var at and >= 0 ? name[(at + 1)..] : "";

    internal static string Line(Type source, object? log, string colorName) =>
        $"[{GetTypeName(source)}{OpenColor.Replace("{0}", colorName, StringComparison.Ordinal)}{log}{CloseColor}";
}

using System.Runtime.CompilerServices;

/// <summary>Tests hear the lines of loggers where they hear the engine's own.</summary>
internal static class LogLines
{
    [ModuleInitializer]
    internal static void Begin() => Solo<KXLogManager>.Bind(static () => KXLogManagerEngineImpl.Instance, typeof(KXLogManagerEngineImpl));
}

namespace KXFrameWork.Common;

/// <summary>Lines of the engine's console come without a stack where nobody would read it: making one takes time.</summary>
[KXInitOnBoot(64), KXExcludeFromScan]
public static class EngineLogStackSusppress
{
    public static bool Enable_Do() => !KXEngineEnv.IsEditor;

    public static void Do()
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
        EngineConsole.KeepStack(LineKind.Error, KXRuntimeOptions.Has("Log_ErrorStackTrace", false));
    }
}

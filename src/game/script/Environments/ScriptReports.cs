namespace K7.GameMap;

/// <summary>What scripts see as "LuaExecutor": by this they say how far they are.</summary>
internal static class ScriptReports
{
    public const string Name = nameof(LuaExecutor);

    public static bool IsExecuting => LuaExecutor.IsExecuting;

    public static void LuaCoroutineFinish() => LuaExecutor.LuaCoroutineFinish();
    public static void RoguelikeLuaCoroutineFinish(int index) => LuaExecutor.RoguelikeLuaCoroutineFinish(index);

    public static void Print(string text) => LuaExecutor.Print(text);

    public static void ReportError(string message) => LuaExecutor.ReportError(message);
}

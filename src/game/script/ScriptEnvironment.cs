namespace K7.GameMap;

/// <summary>
/// A Lua state with the game's bridges in it. Scripts also come from mods and downloads, so they reach the game's objects and nothing
/// else of the machine. One that takes too much time fails.
/// </summary>
public sealed class ScriptEnvironment : IDisposable
{
    private readonly LuaHost lua;

    /// <param name="patience">How many seconds the game waits for a script at most.</param>
    public ScriptEnvironment(double patience = 5)
    {
        lua = new(TimeSpan.FromSeconds(patience));
        lua.Set(null, ScriptReports.Name, new Bridge(typeof(ScriptReports)));
        foreach (var bridge in ScriptBridges.All)
            lua.Set(null, bridge.Name, new Bridge(bridge));
    }

    public object? this[string global]
    {
        get => lua.Get(null, global);
        set => lua.Set(null, global, value);
    }

    /// <summary>Runs a text and returns its results. What it has defined stays, also when it fails later.</summary>
    /// <param name="name">Its errors begin with it and the line, also those that come up after a wait.</param>
    /// <exception cref="ScriptError">It can't be read, or has failed.</exception>
    public object?[] Run(string chunk, string name = "chunk") => lua.Run(chunk, "@" + name);

    /// <summary>Lets a text wait in its middle. At its end it calls LuaExecFinished. Its lines keep their numbers.</summary>
    public static string AsCoroutine(string text) =>
        $"local function temp_lua_func() {text}\r\n end\r\n util.coroutine_call(combine(temp_lua_func, LuaExecFinished))();\r\n";

    /// <summary>The first result, as the type that the caller needs; the default when there is none.</summary>
    /// <exception cref="ScriptError">It is of another type, or the script has failed.</exception>
    public T? Evaluate<T>(string chunk, string name = "chunk") => Run(chunk, name) switch
    {
        [T first, ..] => first,
        [{ } other, ..] => throw new ScriptError($"{name}: {HostValues.Name(other)} instead of {typeof(T).Name}"),
        _ => default,
    };

    /// <summary>Calls a global function. Null when there is none of this name.</summary>
    public object?[]? Call(string function)
    {
        using var found = this[function] as LuaFunction;
        return found?.Call();
    }

    /// <summary>A table with these entries, as a global.</summary>
    public void SetTable(string global, IEnumerable<KeyValuePair<string, object>> entries)
    {
        using var table = lua.NewTable(entries);
        this[global] = table;
    }

    /// <summary>The texts of a list table, in its order; null for anything else.</summary>
    public static List<string>? ToStrList(object? table)
    {
        if (table is not LuaTable list)
            return null;
        using (list)
        {
            var texts = new List<string>();
            for (long i = 1; list[i] is { } item; i++)
                texts.Add(item.ToString()!);
            return texts;
        }
    }

    /// <inheritdoc cref="LuaHost.CauseOf"/>
    public Exception? CauseOf(string error) => lua.CauseOf(error);

    public void Dispose() => lua.Dispose();
}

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

/// <summary>A script that can't be read, or that failed.</summary>
public sealed class ScriptError(string message, string? trace = null, Exception? inner = null) : Exception(message, inner)
{
    public string Trace { get; } = trace ?? "";
}

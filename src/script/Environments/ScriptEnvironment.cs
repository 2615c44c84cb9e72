namespace K7.GameMap;

/// <summary>
/// A Lua state with the game's bridges in it. Scripts also come from mods and downloads, so they reach the game's objects and nothing
/// else of the machine. When they take too much time or memory, all that is in there ends, and the next script finds a new state.
/// </summary>
public sealed class ScriptEnvironment : IDisposable
{
    private const string ChunkName = "chunk";
    private const int LongestList = 100;

    private readonly double patience;
    private readonly Action<ScriptEnvironment>? boot;
    private readonly HashSet<string> stopped = [];
    private LuaHost? lua;
    private bool isDisposed;

    /// <param name="patience">How many seconds the game waits for scripts at most.</param>
    /// <param name="boot">Runs what each new state begins with. Later scripts can't replace it for others.</param>
    public ScriptEnvironment(double patience = 2, Action<ScriptEnvironment>? boot = null) => (this.patience, this.boot) = (patience, boot);

    /// <summary>Nothing runs or waits any more: scripts took too much, or <see cref="Stop"/> was called.</summary>
    public event Action? Ended;

    /// <inheritdoc cref="LuaHost.Source"/>
    internal string? Source => lua?.Source;

    private LuaHost Lua
    {
        get
        {
            ObjectDisposedException.ThrowIf(isDisposed, this);
            if (lua is not null)
                return lua;
            var host = lua = new(patience);
            host.Ended += End;
            host.Set(null, ScriptReports.Name, new Bridge(typeof(ScriptReports)));
            foreach (var bridge in ScriptBridges.All)
                host.Set(null, bridge.Name, new Bridge(bridge));
            boot?.Invoke(this);
            host.Keep();
            return host;
        }
    }

    public object? this[string global]
    {
        get => Lua.Get(null, global);
        set => Lua.Set(null, global, value);
    }

    /// <summary>Boots, unless it has.</summary>
    public void Begin() => _ = Lua;

    /// <summary>Ends all that runs or waits. The next script finds a new state.</summary>
    public void Stop()
    {
        lua?.Dispose();
        End(null);
    }

    /// <summary>Runs a text and returns its results.</summary>
    /// <param name="script">What of it is the same each time that it runs; the whole text, unless it is given.</param>
    /// <exception cref="ScriptError">It can't be read, has failed, or had to be stopped before.</exception>
    public object?[] Run(string chunk, string name = ChunkName, string? script = null) => stopped.Contains(script ?? chunk)
        ? throw new ScriptError("It took too long before, and doesn't run again", null)
        : Lua.Run(chunk, name, script ?? chunk);

    /// <summary>Runs a text that may replace what the state began with, for all scripts to come.</summary>
    /// <inheritdoc cref="Run"/>
    public void Renew(string chunk, string name = ChunkName)
    {
        Run(chunk, name);
        Lua.Keep();
    }

    /// <summary>Lets a text wait in its middle. At its end it calls LuaExecFinished. Its lines keep their numbers.</summary>
    public static string AsCoroutine(string text) =>
        $"local function temp_lua_func() {text}\r\n end\r\n util.coroutine_call(combine(temp_lua_func, LuaExecFinished))();\r\n";

    /// <summary>The first result, as the type that the caller needs; the default when there is none.</summary>
    public T? Evaluate<T>(string chunk) => Run(chunk) is [{ } first, ..] ? (T)first : default;

    /// <summary>Calls a global function. Null when there is none of this name.</summary>
    public object?[]? Call(string function)
    {
        using var found = this[function] as LuaFunction;
        return found?.Call();
    }

    /// <summary>A table with these entries, as a global.</summary>
    public void SetTable(string global, IEnumerable<KeyValuePair<string, object>> entries)
    {
        using var table = Lua.NewTable(entries);
        this[global] = table;
    }

    /// <summary>The texts of a list table, in its order; null for anything else.</summary>
    /// <exception cref="ArgumentException">There are more than anybody would read.</exception>
    public static List<string>? ToStrList(object? table)
    {
        if (table is not LuaTable list)
            return null;
        using (list)
        {
            var texts = new List<string>();
            for (long i = 1; list[i] is { } item; i++)
                texts.Add(i <= LongestList && item.ToString() is { Length: <= LuaHost.LongestText } text
                    ? text : throw new ArgumentException("The list is too long for the game", nameof(table)));
            return texts;
        }
    }

    public void Dispose()
    {
        isDisposed = true;
        lua?.Dispose();
    }

    private void End(string? guilty)
    {
        lua = null;
        if (guilty is not null)
            stopped.Add(guilty);
        Ended?.Invoke();
    }
}

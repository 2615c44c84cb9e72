namespace K7.GameMap;

/// <summary>
/// The one environment that all scripts outside battles share. A script may wait; it says itself when it is done, and then whoever
/// started it goes on. Main thread only.
/// </summary>
public static class LuaExecutor
{
    private const string DefaultBoot = "main";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Lua");
    private static readonly Dictionary<int, Action> waiting = [];
    private static ScriptEnvironment? environment;

    // One for all that isn't started by ExecuteLuaFunc: a later script takes its place.
    private static Action? finished;
    private static int nextId;

    /// <summary>What scripts see as "runtime": the data of the player who is logged in. Null leaves them what they had.</summary>
    public static Func<object?> Runtime { get; set; } = () => null;

    /// <summary>A script has said that it is done.</summary>
    public static event Action? ScriptFinished;

    /// <summary>A script has broken off, which may have covered the screen. True where another one tells its story there.</summary>
    public static event Action<bool>? ScriptFailed;

    public static bool IsExecuting { get; private set; }

    /// <summary>Boots an environment, unless there is one. A mistake in the boot script costs what stands below it.</summary>
    public static void Init(string? bootLuaFile = null) => Try(() => GetEnv(bootLuaFile));

    /// <summary>The next script gets a new environment.</summary>
    public static void Reset()
    {
        environment?.Dispose();
        (environment, finished) = (null, null);
        waiting.Clear();
        IsExecuting = false;
    }

    /// <summary>Runs the scripts that the boot script names, over what is there.</summary>
    public static void LoadHotfixLuaFiles()
    {
        if (environment is null)
            return;
        Try(() =>
        {
            if (environment.Call("main_getLuaFiles") is not { } results)
                EngineConsole.Error("调用了未定义的lua 函数 main_getLuaFiles");
            else if (ScriptEnvironment.ToStrList(results.FirstOrDefault()) is not { } names)
                EngineConsole.Error("main_getLuaFiles返回值错误");
            else
                foreach (var name in names)
                {
                    if (ScriptFiles.Read(name) is not { } text)
                        return;
                    environment.Run(text, ScriptFiles.NameOf(name));
                }
        });
    }

    /// <summary>For developers.</summary>
    public static void DoString(string lua, Action? callback = null)
    {
        finished = callback;
        Try(() => GetEnv().Run(lua));
    }

    /// <summary>The first result; the default when the script has none, or fails. It only answers: the story on the screen goes on.</summary>
    /// <param name="place">Tells authors where to look.</param>
    public static T? DoString<T>(string lua, string place = "chunk")
    {
        try
        {
            return GetEnv().Evaluate<T>(lua, place);
        }
        catch (ScriptError e)
        {
            Log(e);
            return Failed<T>();
        }
    }

    /// <inheritdoc cref="DoString{T}"/>
    public static T? DoFileSimple<T>(string file) => ScriptFiles.Read(file) is { } text ? DoString<T>(text, ScriptFiles.NameOf(file)) : Failed<T>();

    /// <summary>Runs a file, which may wait. The callback runs when it is done.</summary>
    /// <returns>False when it couldn't begin: the callback won't be called.</returns>
    public static bool ExecuteLuaFileSimple(string file, Action? callback = null, IDictionary<string, object>? args = null)
    {
        if (ScriptFiles.Read(file) is not { } text)
            return false;
        var isDone = false;
        var begins = Try(() =>
        {
            var env = GetEnv();
            finished = () =>
            {
                isDone = true;
                callback?.Invoke();
            };
            Prepare(env, args);
            IsExecuting = true;
            env.Run(ScriptEnvironment.AsCoroutine(text), ScriptFiles.NameOf(file));
        });
        if (begins || isDone)
            return true;
        finished = null;
        return false;
    }

    /// <summary>Runs a file and waits until no script runs.</summary>
    public static async void ExecuteLuaFileSimpleAsync(string file)
    {
        ExecuteLuaFileSimple(file);
        await Frame.Until(() => !IsExecuting);
    }

    /// <summary>Runs the file of a map's event.</summary>
    public static void ExecuteLuaFile(string file, LuaContext context, Action? callback, bool triggerOrLoad)
    {
        if (ScriptFiles.Read(file) is { } text)
            ExecuteLuaString(text, context, callback, triggerOrLoad);
    }

    /// <summary>Runs what a map's event does, when somebody starts it or when the map is loaded.</summary>
    public static void ExecuteLuaString(string luaString, LuaContext context, Action? callback, bool triggerOrLoad)
    {
        finished = callback;
        // Maps have signposts of the same name.
        var place = context.currentEnv?.Owner is { } thing ? $"{thing.Scene?.Name}/{thing.Path}" : context.luaFile ?? "chunk";
        Try(() =>
        {
            var env = GetEnv();
            env["context"] = context;
            env["para"] = context.paras;
            env["evt"] = context.currentEnv;
            Prepare(env, null);
            env.Run(luaString, place);
            if (triggerOrLoad)
                IsExecuting = true;
            env.Run(triggerOrLoad ? "start_event()" : "on_load()", place);
        });
    }

    /// <summary>Runs one function of a file. Several may wait at once, each with a callback of its own.</summary>
    /// <returns>False when it failed at once: the callback may never be called.</returns>
    public static bool ExecuteLuaFunc(string file, string func, Action? callback = null, IDictionary<string, object>? args = null)
    {
        if (ScriptFiles.Read(file) is not { } text)
            return false;
        var id = nextId++;
        var begins = Try(() =>
        {
            var env = GetEnv();
            if (callback is not null)
                waiting[id] = callback;
            Prepare(env, args);
            IsExecuting = true;
            env.Run($" {text}\r\n util.coroutine_call(combine2({func}, RogueLuaExecFinished,{id}))();\r\n", ScriptFiles.NameOf(file));
        });
        if (!begins)
            waiting.Remove(id);
        return begins;
    }

    /// <summary>Scripts say by this that they are done.</summary>
    public static void LuaCoroutineFinish()
    {
        IsExecuting = false;
        var callback = finished;
        callback?.Invoke();
        // The callback may have started the next script, which has put its own in this place.
        if (finished == callback)
            finished = null;
        ScriptFinished?.Invoke();
    }

    /// <summary>Scripts that were started by <see cref="ExecuteLuaFunc"/> say by this that they are done.</summary>
    public static void RoguelikeLuaCoroutineFinish(int index)
    {
        if (!waiting.Remove(index, out var callback))
            return;
        IsExecuting = false;
        callback();
    }

    /// <summary>For errors that come up after a wait, when nobody is left who could catch them.</summary>
    public static void ReportError(string message) => Report(new ScriptError(message, environment?.CauseOf(message)?.StackTrace));

    /// <summary>Authors learn where a script has broken off, and the player gets back what it held: the battle and the screen.</summary>
    /// <param name="isLate">
    /// The game has called one of its functions later. By then another script may tell a story, which goes on; not in a battle, whose end
    /// a journey's script waits for.
    /// </param>
    internal static void Report(ScriptError error, bool isLate = false)
    {
        Log(error);
        ScriptBridges.Battle?.ResumeBattle();
        ScriptFailed?.Invoke(isLate && IsExecuting && ScriptBridges.Battle is null);
    }

    internal static void Print(string text) => logger.Info("{0}", text);

    private static ScriptEnvironment GetEnv(string? boot = null)
    {
        if (environment is not null)
            return environment;
        boot ??= DefaultBoot;
        environment = new();
        environment.Run(ScriptFiles.Read(boot) ?? throw new ScriptError($"The scripts have to do without {boot}"), ScriptFiles.NameOf(boot));
        return environment;
    }

    private static void Prepare(ScriptEnvironment env, IDictionary<string, object>? args)
    {
        if (Runtime() is { } runtime)
            env["runtime"] = runtime;
        if (args is not null)
            env.SetTable("args", args);
    }

    private static T? Failed<T>()
    {
        IsExecuting = false;
        return default;
    }

    private static void Log(ScriptError error)
    {
        logger.Error("lua执行错误：{0}", error.Message);
        if (error.Trace.Length > 0)
            logger.Error("{0}", error.Trace);
    }

    /// <inheritdoc cref="Report"/>
    private static bool Try(Action run)
    {
        try
        {
            run();
            return true;
        }
        catch (ScriptError e)
        {
            IsExecuting = false;
            Report(e);
            return false;
        }
    }
}

/// <summary>What the script of a map's event is told.</summary>
public sealed class LuaContext
{
    /// <summary>The event that runs it.</summary>
    public Component? currentEnv;

    public string? paras;

    /// <summary>The name of the event's own script. The game host knows its part of the story by it.</summary>
    public string? luaFile;
}

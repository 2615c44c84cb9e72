using K7.BattleSystem;
using K7.GameMap;

namespace BVSimulator.Lua;

/// <summary>
/// Runs the scripts of battles in an environment that all battles share, apart from the scripts around them. They run on the main
/// thread, after the battle has been set up.
/// </summary>
public sealed class BattleLuaRuntime : SingletonMB<BattleLuaRuntime, BattleLuaRuntime>, IBattleLuaRuntime
{
    private const string Folder = "Battle/", InitScript = "init";

    /// <summary>Ends the header of a script.</summary>
    private const string HeaderEnd = ">>";

    private readonly Stack<TaskCompletionSource<string>> _luaExecuteSourceStack = [];
    private ScriptEnvironment? _luaEnv;

    /// <summary>The script that <see cref="OnDebugEvent"/> runs.</summary>
    public string? DebugEvent;

    /// <summary>On the main thread, where its scripts run from now on.</summary>
    public void Init()
    {
        if (_luaEnv is not null)
            return;
        _luaEnv = new();
        _luaEnv["told"] = (Action<string>)Finish;
        Run(InitScript);
    }

    /// <summary>For callers who want to know what a script returns.</summary>
    public Task<LuaExecuteHelper> Helper()
    {
        Init();
        return Task.FromResult(new LuaExecuteHelper(_luaEnv!, _luaExecuteSourceStack));
    }

    /// <inheritdoc/>
    public void LoadLua(string lua, string function, Dictionary<string, object> args)
    {
        ScriptBridges.Battle = args?.GetValueOrDefault("battle") as BattleInstance;
        Start(lua, function, args).CatchAndLog();
    }

    /// <summary>The text of a script, without its header; null when there is none.</summary>
    public Task<string?> LoadLua(string? fileName) => Task.FromResult(string.IsNullOrEmpty(fileName) ? null : Text(fileName));

    /// <exception cref="ScriptError">It failed.</exception>
    /// <exception cref="InvalidCastException">Its first result is neither true nor false.</exception>
    public bool CallLuaIsCondition(string lua)
    {
        Init();
        return _luaEnv!.Run(lua) is [bool holds, ..] ? holds : throw new InvalidCastException($"No condition: {lua}");
    }

    /// <summary>For developers who try a script out.</summary>
    public void OnDebugEvent() => Run(DebugEvent);

    protected override void OnAppQuit()
    {
        _luaEnv?.Dispose();
        _luaEnv = null;
    }

    private static string? Text(string script)
    {
        if (ScriptFiles.Read(Folder + script) is not { } text)
            return null;
        var header = text.IndexOf(HeaderEnd, StringComparison.Ordinal);
        return header < 0 ? text : text[(header + HeaderEnd.Length)..];
    }

    private void Finish(string result)
    {
        if (_luaExecuteSourceStack.TryPop(out var waiting))
            waiting.SetResult(result);
    }

    /// <param name="function">Which of its functions is called then, if any.</param>
    private void Run(string? script, string? function = null)
    {
        Init();
        if (string.IsNullOrEmpty(script) || Text(script) is not { } text)
            return;
        if (!string.IsNullOrEmpty(function))
        {
            // An earlier battle may have had one of this name.
            _luaEnv![function] = null;
            text += $"\n{function}()";
        }
        try
        {
            _luaEnv!.Run(text, ScriptFiles.NameOf(Folder + script));
        }
        catch (ScriptError e)
        {
            LuaExecutor.Report(e);
        }
    }

    private async Task Start(string script, string function, Dictionary<string, object>? args)
    {
        // Whoever sets a battle up asks for its script before everybody has his place, and from any thread.
        await Frame.Next();
        Init();
        if (args is not null)
            _luaEnv!.SetTable("args", args);
        Run(script, function);
    }
}

/// <summary>Runs one script of a battle at a time, and waits for what it returns.</summary>
/// <param name="waiting">Who waits for scripts of this environment, the newest on top: the next that ends is his.</param>
public sealed class LuaExecuteHelper(ScriptEnvironment env, Stack<TaskCompletionSource<string>> waiting)
{
    private bool isRunning;
    private string _currentEventUUID = "";

    /// <summary>What the current script, or the last one, was run for.</summary>
    public string GetCurrentEventUUID() => _currentEventUUID;

    public void DoExecute(string lua) => env.Run(lua);

    /// <param name="lua">What a function does. It may wait.</param>
    public Task<string> RunAsyncContent(string lua, string eventId) => DoExecuteLuaAsyncContent(ScriptEnvironment.AsCoroutine(lua), eventId);

    /// <summary>Nothing when another one is still running.</summary>
    /// <param name="lua">Has to call LuaExecFinished in the end.</param>
    public async Task<string> DoExecuteLuaAsyncContent(string lua, string eventId)
    {
        if (isRunning)
        {
            EngineConsole.Error("错误：一个lua未完成的情况下，执行了另一个lua");
            return "";
        }
        (isRunning, _currentEventUUID) = (true, eventId);
        var end = new TaskCompletionSource<string>();
        waiting.Push(end);
        try
        {
            env.Run(lua);
            return await end.Task;
        }
        finally
        {
            isRunning = false;
            // One that can't be read never ends.
            if (waiting.TryPeek(out var next) && next == end)
                waiting.Pop();
        }
    }
}

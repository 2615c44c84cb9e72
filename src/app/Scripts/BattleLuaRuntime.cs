using K7.BattleSystem;
using K7.GameMap;

namespace BVSimulator.Lua;

/// <summary>
/// Runs the scripts of battles in an environment that all battles share, apart from the scripts around them. They run on the main
/// thread, after the battle has been set up.
/// </summary>
public sealed class BattleLuaRuntime : SingletonMB<BattleLuaRuntime, BattleLuaRuntime>, IBattleLuaRuntime
{
    private const string Folder = "Assets/BuildSource/lua/Battle/", Extension = ".lua", InitScript = "init";

    /// <summary>Ends the header of a script.</summary>
    private const string HeaderEnd = ">>";

    private readonly Stack<TaskCompletionSource<string>> _luaExecuteSourceStack = [];
    private ScriptEnvironment? _luaEnv;
    private BattleInstance? battle;

    /// <summary>The script that <see cref="OnDebugEvent"/> runs.</summary>
    public string? DebugEvent;

    public void Init()
    {
        if (_luaEnv is not null)
            return;
        _luaEnv = new(boot: env =>
        {
            env["told"] = (Action<string>)Finish;
            if (World.Assets.Get<TextAsset>(Key(InitScript)) is { } init)
                env.Run(WithoutHeader(init.Text));
        });
        _luaEnv.Ended += GoOn;
        LuaExecutor.Stopped += _luaEnv.Stop;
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
        Init();
        battle = args?.GetValueOrDefault("battle") as BattleInstance;
        ScriptBridges.Gate = battle?.GetTask().Gate;
        Start(lua, function, args).CatchAndLog();
    }

    /// <summary>The text of a script, without its header; null when there is none.</summary>
    public async Task<string?> LoadLua(string? fileName)
    {
        if (string.IsNullOrEmpty(fileName))
            return null;
        return await World.Assets.GetAsync<TextAsset>(Key(fileName)) is { } script ? WithoutHeader(script.Text) : null;
    }

    /// <exception cref="ScriptError">It failed.</exception>
    /// <exception cref="InvalidCastException">Its first result is neither true nor false.</exception>
    public bool CallLuaIsCondition(string lua)
    {
        Init();
        return _luaEnv!.Run(lua) is [bool holds, ..] ? holds : throw new InvalidCastException($"No condition: {lua}");
    }

    /// <summary>For developers who try a script out.</summary>
    public void OnDebugEvent() => Run(DebugEvent).CatchAndLog();

    protected override void OnWake() => Init();

    protected override void OnAppQuit()
    {
        if (_luaEnv is null)
            return;
        LuaExecutor.Stopped -= _luaEnv.Stop;
        _luaEnv.Dispose();
        _luaEnv = null;
    }

    private static string Key(string script) => Folder + script.Replace(Extension, "") + Extension;

    private static string WithoutHeader(string text)
    {
        var header = text.IndexOf(HeaderEnd, StringComparison.Ordinal);
        return header < 0 ? text : text[(header + HeaderEnd.Length)..];
    }

    private void GoOn()
    {
        while (_luaExecuteSourceStack.TryPop(out var waiting))
            waiting.SetResult("");
        if (battle is { IsHeld: true })
            BattleLogic.Resume(battle);
    }

    private void Finish(string result)
    {
        if (_luaExecuteSourceStack.TryPop(out var waiting))
            waiting.SetResult(result);
    }

    private async Task Run(string? script)
    {
        if (await LoadLua(script) is { Length: > 0 } text)
            _luaEnv?.Run(text);
    }

    private async Task Start(string script, string function, Dictionary<string, object>? args)
    {
        // Whoever sets a battle up asks for its script before everybody has his place.
        await Frame.Next();
        // Without a text the function would be that of an earlier battle.
        var text = await LoadLua(script) ?? throw new FileNotFoundException($"Lua文件不存在：{script}");
        if (_luaEnv is null)
            return;
        if (args is not null)
            _luaEnv.SetTable("args", args);
        _luaEnv.Run(string.IsNullOrEmpty(function) ? text : $"{text}\n{function}()");
    }
}

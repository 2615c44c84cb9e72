using K7.GameMap;

namespace BVSimulator.Lua;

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

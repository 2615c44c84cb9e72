using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static K7.GameMap.LuaApi;

namespace K7.GameMap;

/// <summary>
/// One Lua state, and the way between it and the game. Whatever the game hands over passes <see cref="Push"/>, which keeps back what
/// isn't for scripts; sandbox.lua takes away what Lua itself has for that.
/// </summary>
internal sealed unsafe class LuaHost : IDisposable
{
    /// <summary>What a script is told that has to end.</summary>
    public const string Over = "脚本停不下来";

    private const string Sandbox = "sandbox.lua";

    private static readonly Lazy<byte[]> sandbox = new(static () =>
    {
        using var text = typeof(LuaHost).Assembly.GetManifestResourceStream(Sandbox)!;
        var bytes = new byte[text.Length];
        text.ReadExactly(bytes);
        return bytes;
    });

    private readonly ConcurrentQueue<int> released = [];
    private readonly ConditionalWeakTable<object, object> numbers = [];
    private readonly TimeSpan patience;
    private readonly int kind, objects;
    private readonly nint main;

    /// <summary>The thread of the world in which this was made; without one any thread will do, one at a time.</summary>
    private readonly MainThread? home = SynchronizationContext.Current as MainThread;
    private readonly Lock turn = new();
    private GCHandle self;

    // The coroutine that has called the game, or the main one.
    private nint current;
    private long lastNumber, begun;
    private int depth;
    private bool isClosed;
    private string trace = "";
    private Exception? failure;

    /// <param name="patience">How long the game waits for a script.</param>
    public LuaHost(TimeSpan patience)
    {
        this.patience = patience;
        main = current = luaL_newstate();
        self = GCHandle.Alloc(this, GCHandleType.Weak);
        // Lua copies this place to each coroutine.
        ((nint*)main)[-1] = GCHandle.ToIntPtr(self);
        luaL_openlibs(main);
        (kind, objects) = (NewTable(), NewTable());
        lua_rawgeti(main, Registry, kind);
        SetFunction("__gc", &Forget);
        lua_settop(main, 0);

        Load(sandbox.Value, Sandbox);
        lua_createtable(main, 0, 0);
        foreach (var request in Enum.GetValues<Request>())
        {
            PushText(request.ToString());
            lua_pushinteger(main, (long)request);
            lua_pushcclosure(main, &Answer, 1);
            lua_rawset(main, -3);
        }
        PushText(nameof(Over));
        PushText(Over);
        lua_rawset(main, -3);
        SetFunction(nameof(IsOver), &IsOver);
        lua_rawgeti(main, Registry, kind);
        lua_rawgeti(main, Registry, objects);
        Execute(3);
    }

    private enum Request { Get, Set, Call, Tell, IsSame }

    /// <exception cref="ScriptError">It can't be read, or has failed.</exception>
    public object?[] Run(string text, string name)
    {
        ObjectDisposedException.ThrowIf(isClosed, this);
        return InTurn(() =>
        {
            Load(Encoding.UTF8.GetBytes(text), name);
            return Execute(0);
        });
    }

    /// <inheritdoc cref="LuaFunction.Call"/>
    public object?[] Call(LuaFunction function, object?[] arguments) => isClosed ? [] : InTurn(() =>
    {
        MakeRoom(current, arguments.Length + 4);
        Push(function);
        foreach (var argument in arguments)
            Push(argument);
        return Execute(arguments.Length);
    });

    public bool IsRunning => depth > 0;

    /// <summary>What has failed in the game itself, if an error tells of that.</summary>
    public Exception? CauseOf(string error) => failure is { } e && error.Contains(e.Message, StringComparison.Ordinal) ? e : null;

    /// <summary>Whether the current thread isn't the one for scripts.</summary>
    public bool IsElsewhere => home is { IsCurrent: false };

    /// <summary>Does it where scripts run.</summary>
    public void Post(Action work) => home?.Post(work);

    public object? Get(LuaTable? table, object key) => At(table?.Place ?? Globals, () =>
    {
        Push(key);
        lua_rawget(current, -2);
        return Take(-1);
    });

    /// <summary>What the game hands over like this is open to scripts.</summary>
    public void Set(LuaTable? table, object key, object? value)
    {
        if (value is Delegate operation)
            value = new HostMethod(operation);
        else if (value is not null)
            ScriptBridges.Open(value.GetType());
        At(table?.Place ?? Globals, () =>
        {
            Push(key);
            Push(value);
            lua_rawset(current, -3);
            return null;
        });
    }

    public LuaTable NewTable(IEnumerable<KeyValuePair<string, object>> entries)
    {
        var table = new LuaTable(this, NewTable());
        foreach (var (key, value) in entries)
            table[key] = value;
        return table;
    }

    /// <summary>From any thread.</summary>
    public void LetGo(int place) => released.Enqueue(place);

    /// <summary>A script that does this to itself ends first.</summary>
    public void Dispose()
    {
        if (isClosed)
            return;
        isClosed = true;
        if (depth == 0)
            Close();
    }

    [UnmanagedCallersOnly]
    private static int Answer(nint state)
    {
        var host = Of(state);
        var caller = host.current;
        host.current = state;
        var called = Stopwatch.GetTimestamp();
        try
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            var given = new object?[lua_gettop(state)];
            for (var i = 0; i < given.Length; i++)
                given[i] = host.Take(i + 1);
            var request = (Request)lua_tointegerx(state, UpValue(1), null);
            using var alone = ScriptBridges.Battle is { } battle ? battle.GetTask().Gate.EnterScope() : default;
            var answer = Do(request, given[0] ?? throw new InvalidOperationException("The object is gone"), given.AsSpan(1));
            lua_settop(state, 0);
            lua_pushboolean(state, 1);
            host.Push(answer);
            lua_pushboolean(state, answer is HostMethod ? 1 : 0);
            return 3;
        }
        catch (Exception e)
        {
            host.failure = e;
            return Fail(state, e.Message);
        }
        finally
        {
            host.current = caller;
            // Opening a window may take its time, which isn't the script's.
            if (Stopwatch.GetElapsedTime(called).TotalSeconds > 0.1)
                host.begun += Stopwatch.GetTimestamp() - called;
        }
    }

    private static object? Do(Request request, object target, ReadOnlySpan<object?> given)
    {
        switch (request)
        {
            case Request.Get:
                return HostMembers.Of(target).Get(target, given[0]!);
            case Request.Set:
                HostMembers.Of(target).Set(target, given[0]!, given[1]);
                return null;
            case Request.Call:
                var method = target as HostMethod ?? (target is Bridge bridge
                    ? new HostMethod(bridge.Type.Name, bridge.Type.GetConstructors())
                    : throw new InvalidOperationException($"{HostValues.Name(target)} can't be called"));
                return method.Invoke(given.ToArray());
            case Request.Tell:
                return target.ToString();
            default:
                return target.Equals(given[0]);
        }
    }

    [UnmanagedCallersOnly]
    private static int IsOver(nint state)
    {
        var host = Of(state);
        var isOver = host.isClosed || Stopwatch.GetElapsedTime(host.begun) > host.patience;
        // It is told once, and has time again to tell those who wait for it.
        if (isOver)
            host.begun = Stopwatch.GetTimestamp();
        lua_pushboolean(state, isOver ? 1 : 0);
        return 1;
    }

    /// <summary>Keeps where a script has failed, while its calls are still there.</summary>
    [UnmanagedCallersOnly]
    private static int Explain(nint state)
    {
        var host = Of(state);
        luaL_traceback(state, state, null, 1);
        host.trace = Encoding.UTF8.GetString(Bytes(state, -1));
        lua_settop(state, 1);
        return 1;
    }

    /// <summary>No script holds the object any more. The place is emptied, should Lua still show it somewhere.</summary>
    [UnmanagedCallersOnly]
    private static int Forget(nint state)
    {
        var handle = (nint*)lua_touserdata(state, 1);
        GCHandle.FromIntPtr(*handle).Free();
        *handle = 0;
        return 0;
    }

    private static LuaHost Of(nint state) => (LuaHost)GCHandle.FromIntPtr(((nint*)state)[-1]).Target!;

    private static ReadOnlySpan<byte> Bytes(nint state, int index)
    {
        if (lua_type(state, index) is not (Text or Number))
            throw new ArgumentException("string expected");
        nuint size;
        return new(lua_tolstring(state, index, &size), (int)size);
    }

    private static void MakeRoom(nint state, int places)
    {
        if (lua_checkstack(state, places) == 0)
            throw new InsufficientExecutionStackException("stack overflow");
    }

    private static int Fail(nint state, string message)
    {
        lua_settop(state, 0);
        lua_pushboolean(state, 0);
        PushText(state, Encoding.UTF8.GetBytes(message));
        return 2;
    }

    private static void PushText(nint state, ReadOnlySpan<byte> text)
    {
        fixed (byte* start = text)
            lua_pushlstring(state, start, (nuint)text.Length);
    }

    private void Load(byte[] text, string name)
    {
        MakeRoom(current, 8);
        (trace, failure) = ("", null);
        Begin();
        int answer;
        fixed (byte* start = text)
            answer = luaL_loadbufferx(current, start, (nuint)text.Length, name, "t");
        depth--;
        if (answer != Ok)
            throw Error(lua_gettop(current));
    }

    /// <summary>Runs the function that lies below its arguments.</summary>
    private object?[] Execute(int arguments)
    {
        var bottom = lua_gettop(current) - arguments;
        lua_pushcclosure(current, &Explain, 0);
        lua_rotate(current, bottom, 1);
        Begin();
        var answer = lua_pcallk(current, arguments, MultipleResults, bottom, 0, 0);
        depth--;
        if (answer != Ok)
            throw Error(bottom);
        var results = new object?[lua_gettop(current) - bottom];
        for (var i = 0; i < results.Length; i++)
            results[i] = Take(bottom + 1 + i);
        lua_settop(current, bottom - 1);
        return results;
    }

    private void Begin()
    {
        while (released.TryDequeue(out var place))
            luaL_unref(current, Registry, place);
        if (depth++ == 0)
            begun = Stopwatch.GetTimestamp();
    }

    /// <summary>The error that lies on top. What lies from there on is taken away.</summary>
    private ScriptError Error(int bottom)
    {
        // Whatever else it is, its own metamethods won't be asked.
        var message = Take(-1) switch
        {
            string text => text,
            var other => $"({HostValues.Name(other)})",
        };
        lua_settop(current, bottom - 1);
        var cause = CauseOf(message);
        return new(message, cause is null ? trace : trace + "\n" + cause.StackTrace, cause);
    }

    private void Close()
    {
        lua_close(main);
        self.Free();
    }

    private int NewTable()
    {
        lua_createtable(current, 0, 0);
        return luaL_ref(current, Registry);
    }

    private void SetFunction(string name, delegate* unmanaged<nint, int> function)
    {
        PushText(name);
        lua_pushcclosure(main, function, 0);
        lua_rawset(main, -3);
    }

    private object? At(int table, Func<object?> work)
    {
        if (isClosed)
            return null;
        using var scope = EnterTurn();
        var top = lua_gettop(current);
        MakeRoom(current, 8);
        // Nothing lies at the place of one that was disposed.
        var answer = lua_rawgeti(current, Registry, table) == Table ? work() : null;
        lua_settop(current, top);
        return answer;
    }

    /// <summary>Before anything of Lua is touched: it knows one thread.</summary>
    private Lock.Scope EnterTurn() => IsElsewhere || !turn.IsHeldByCurrentThread && depth > 0
        ? throw new InvalidOperationException("Scripts run on one thread")
        : turn.EnterScope();

    private object?[] InTurn(Func<object?[]> work)
    {
        using var scope = EnterTurn();
        try
        {
            return work();
        }
        finally
        {
            if (isClosed && depth == 0)
                Close();
        }
    }

    private object? Take(int index)
    {
        switch (lua_type(current, index))
        {
            case LuaApi.Boolean:
                return lua_toboolean(current, index) != 0;
            case Number:
                return lua_isinteger(current, index) != 0 ? lua_tointegerx(current, index, null) : (object)lua_tonumberx(current, index, null);
            case Text:
                return Encoding.UTF8.GetString(Bytes(current, index));
            case UserData:
                return *(nint*)lua_touserdata(current, index) is not 0 and var handle ? GCHandle.FromIntPtr(handle).Target : null;
            case Table:
                return new LuaTable(this, Hold(index));
            case Function:
                return new LuaFunction(this, Hold(index));
            default:
                return null;
        }
    }

    private int Hold(int index)
    {
        lua_pushvalue(current, index);
        return luaL_ref(current, Registry);
    }

    private void Push(object? value)
    {
        switch (value)
        {
            case bool truth:
                lua_pushboolean(current, truth ? 1 : 0);
                break;
            case string or char or Enum:
                PushText(value.ToString()!);
                break;
            case float or double or decimal:
                lua_pushnumber(current, Convert.ToDouble(value, CultureInfo.InvariantCulture));
                break;
            case ulong large:
                lua_pushinteger(current, unchecked((long)large));
                break;
            case sbyte or byte or short or ushort or int or uint or long:
                lua_pushinteger(current, Convert.ToInt64(value, CultureInfo.InvariantCulture));
                break;
            case LuaReference { Place: > 0 } own when own.Host == this:
                lua_rawgeti(current, Registry, own.Place);
                break;
            case not null when ScriptBridges.MayHold(value):
                PushObject(value);
                break;
            default:
                lua_pushnil(current);
                break;
        }
    }

    /// <summary>An object is the same one for scripts as long as they hold it.</summary>
    private void PushObject(object value)
    {
        lua_rawgeti(current, Registry, objects);
        if (numbers.TryGetValue(value, out var known))
        {
            if (lua_rawgeti(current, -1, (long)known) == UserData)
            {
                lua_rotate(current, -2, -1);
                lua_settop(current, -2);
                return;
            }
            lua_settop(current, -2);
        }
        else
        {
            numbers.Add(value, known = ++lastNumber);
        }
        *(nint*)lua_newuserdatauv(current, (nuint)sizeof(nint), 0) = GCHandle.ToIntPtr(GCHandle.Alloc(value));
        lua_rawgeti(current, Registry, kind);
        lua_setmetatable(current, -2);
        lua_pushvalue(current, -1);
        lua_rawseti(current, -3, (long)known);
        lua_rotate(current, -2, -1);
        lua_settop(current, -2);
    }

    private void PushText(string text) => PushText(current, Encoding.UTF8.GetBytes(text));
}

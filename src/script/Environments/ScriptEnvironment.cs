using System.Text;
using NLua;
using NLua.Exceptions;

namespace K7.GameMap;

/// <summary>
/// One Lua state with the game's bridges in it. Scripts also come from mods and downloads, so they reach the game's objects and
/// nothing else of the machine.
/// </summary>
public sealed class ScriptEnvironment : IDisposable
{
    private const string ChunkName = "chunk";

    // What leads from a host object to the platform. It has to stand before the first object is handed over.
    private const string Guard = """
        local reg, closed = debug.getregistry(), {GetType = true, TargetSite = true, Method = true, Assembly = true, Module = true}
        local function guarded(f) return function(o, k) if closed[k] then return nil end return f(o, k) end end
        reg.luaNet_indexfunction = guarded(reg.luaNet_indexfunction)
        reg.luaNet_class.__index = guarded(reg.luaNet_class.__index)
        for _, n in ipairs {'io', 'os', 'package', 'require', 'dofile', 'loadfile', 'load', 'debug', 'luanet', 'import', 'CLRPackage', 'getmetatable', 'collectgarbage'} do _G[n] = nil end
        """;

    // A loop without an end would stop the game. Some ten million steps pass between two looks at the clock; forty looks in a row
    // take seconds.
    private const string Watch = """
        local hook, create, time, steps, looks, last = debug.sethook, coroutine.create, os.time, 10000000, 0, 0
        local function watch()
          local now = time()
          looks, last = now - last > 5 and 1 or looks + 1, now
          if looks > 40 then looks = 0 error('脚本停不下来', 2) end
        end
        hook(watch, '', steps)
        function coroutine.create(f) local co = create(f) hook(co, watch, '', steps) return co end
        function coroutine.wrap(f)
          local co = coroutine.create(f)
          local function pass(ok, ...) if not ok then error((...), 0) end return ... end
          return function(...) return pass(coroutine.resume(co, ...)) end
        end
        """;

    /// <summary>For editors that complete names it would list the members of all that it ever got.</summary>
    private readonly Lua lua = new() { MaximumRecursion = 0 };

    public ScriptEnvironment()
    {
        lua.State.Encoding = Encoding.UTF8;
        lua.LoadCLRPackage();
        foreach (var bridge in ScriptBridges.All)
            lua.DoString($"luanet.load_assembly('{bridge.Assembly.GetName().Name}') {bridge.Name} = luanet.import_type('{bridge.FullName}')");
        lua.DoString(Watch);
        lua.DoString(Guard);
    }

    public object? this[string global]
    {
        get => lua[global];
        set => lua[global] = value;
    }

    /// <summary>Runs a text and returns its results.</summary>
    public object?[] Run(string chunk, string name = ChunkName)
    {
        try
        {
            return lua.DoString(Encoding.UTF8.GetBytes(chunk), name) ?? [];
        }
        catch (LuaException e)
        {
            throw new ScriptError(e.InnerException?.Message ?? e.Message, (e as LuaScriptException)?.Source + "\n" + e.InnerException?.StackTrace, e);
        }
    }

    /// <summary>Lets a text wait in its middle. At its end it calls LuaExecFinished.</summary>
    public static string AsCoroutine(string text) =>
        $"local function temp_lua_func()\r\n {text}\r\n end\r\n util.coroutine_call(combine(temp_lua_func, LuaExecFinished))();\r\n";

    /// <summary>The first result, as the type that the caller needs; the default when there is none.</summary>
    public T? Evaluate<T>(string chunk) => Run(chunk) is [{ } first, ..] ? (T)first : default;

    /// <summary>Calls a global function. Null when there is none of this name.</summary>
    public object?[]? Call(string function)
    {
        using var found = lua[function] as LuaFunction;
        try
        {
            return found?.Call();
        }
        catch (LuaException e)
        {
            throw new ScriptError(e.Message, e.StackTrace, e);
        }
    }

    /// <summary>A table with these entries, as a global.</summary>
    public void SetTable(string global, IEnumerable<KeyValuePair<string, object>> entries)
    {
        lua.NewTable(global);
        using var table = lua.GetTable(global);
        foreach (var (key, value) in entries)
            table[key] = value;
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

    public void Dispose() => lua.Dispose();
}

using System.Diagnostics;
using System.Reflection;
using KXFrameWork.SPojo;
using RV58.Server.Shared;

namespace Script.Tests;

/// <summary>Scripts of somebody who wants to get out, or to stop the game.</summary>
public sealed class HostileScriptTests : IDisposable
{
    private const double Patience = 0.2;

    private readonly ScriptEnvironment scripts;

    static HostileScriptTests()
    {
        DorrinContext.Default.AddAssemblies("Scripts", typeof(GameData).Assembly);
        Dorrin.Boot(DorrinContext.Default);
        Solo<IDorrin>.Bind(DorrinContext.Default);
    }

    public HostileScriptTests()
    {
        ScriptBridges.Add(typeof(Machine));
        ScriptBridges.Open(typeof(Machine), isTheirs: true);
        ScriptBridges.Add(typeof(TestBridge));
        scripts = new(patience: Patience);
        scripts["runtime"] = SPojoDomain<GameData>.CreateSkyClient(SPojoContextCurrent.I, "NA").Create<GameData>();
    }

    public void Dispose() => scripts.Dispose();

    [Theory]
    [InlineData("io")]
    [InlineData("os")]
    [InlineData("package")]
    [InlineData("require")]
    [InlineData("dofile")]
    [InlineData("loadfile")]
    [InlineData("load")]
    [InlineData("debug")]
    [InlineData("luanet")]
    [InlineData("import")]
    [InlineData("getmetatable")]
    [InlineData("collectgarbage")]
    [InlineData("string.dump")]
    [InlineData("_G.io")]
    [InlineData("runtime.GetType")]
    [InlineData("runtime.Domain")]
    [InlineData("runtime.D")]
    [InlineData("runtime.Flags.Domain")]
    [InlineData("runtime.Flags.ValueTypeIfDict")]
    [InlineData("runtime.Equipments.GetType")]
    [InlineData("runtime.Equipments.I.GetType")]
    [InlineData("runtime.Equipments.I.set_Capacity")]
    [InlineData("TestBridge.GetType")]
    [InlineData("TestBridge.Assembly")]
    [InlineData("TestBridge.Self()")]
    [InlineData("LuaExecutor.Runtime")]
    [InlineData("LuaExecutor.set_Runtime")]
    [InlineData("LuaExecutor.add_ScriptFailed")]
    [InlineData("LuaExecutor.Reset")]
    [InlineData("runtime.KeyValues.Add")]
    [InlineData("runtime.Equipments.Clear")]
    [InlineData("Machine.Make().Field")]
    [InlineData("Machine.Make().Property")]
    [InlineData("Machine.Make().get_Property(Machine.Make())")]
    [InlineData("Machine.Make().Array[0]")]
    [InlineData("Machine.Make().Array:GetValue(0)")]
    [InlineData("Machine.Make().Array.GetType")]
    [InlineData("Machine.Make().Dictionary.Keys:GetEnumerator().Current")]
    [InlineData("Machine.Make().Delegate")]
    [InlineData("select(2, pcall(Machine.Fail)).Source")]
    public void Nothing_leads_to_the_machine(string door) => Assert.Null(scripts.Run($"return {door}") is [var found, ..] ? found : null);

    [Theory]
    [InlineData("reached = Machine.Return(door)")]
    [InlineData("reached = Machine.Make().List[door]")]
    [InlineData("reached = Machine.Make().List:Find(function(one) reached = reached or one return true end)")]
    [InlineData("Machine.Make().List:ForEach(function(one) reached = reached or one end)")]
    [InlineData("Machine.CallBack(door, function(one) reached = one end)")]
    [InlineData("Machine.Ask(door, function(one, method) reached = one or method return true end)")]
    [InlineData("local all = Machine.Make().List:GetEnumerator() while all:MoveNext() do reached = reached or all.Current end")]
    public void Whatever_hands_out_a_way_to_the_machine_hands_out_nothing(string script)
    {
        for (var door = 0; door < Machine.Doors.Length; door++)
        {
            scripts["door"] = door;
            scripts.Run(script);
            Assert.Null(scripts["reached"]);
        }
    }

    [Theory]
    [InlineData("Machine.Make():Use(TestBridge)")]
    [InlineData("Machine.Make():Use('System.IO.File')")]
    [InlineData("TestBridge.Say = print")]
    [InlineData("runtime.Name = 'x'")]
    [InlineData("runtime.KeyValues.x = 'x'")]
    [InlineData("Machine.Make().Array[0] = nil")]
    [InlineData("setmetatable(runtime, {})")]
    [InlineData("setmetatable({}, {__gc = function() end})")]
    public void What_would_open_a_door_fails(string script) => Assert.Throws<ScriptError>(() => scripts.Run(script));

    /// <summary>Loops that don't hide, and calls without an end.</summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("coroutine.wrap(function() while true do end end)()")]
    [InlineData("local co = coroutine.wrap(function() while true do coroutine.yield() end end) while true do co() end")]
    [InlineData("local t = setmetatable({}, {__eq = function() while true do end end}) return t == setmetatable({}, {__eq = function() end})")]
    [InlineData("local t = setmetatable({}, {__tostring = function() while true do end end}) error(t) tostring(t)", false)]
    [InlineData("tostring(setmetatable({}, {__tostring = function() while true do end end}))")]
    [InlineData("for _ in ipairs(setmetatable({}, {__index = type})) do end")]
    [InlineData("for _ in function() return 1 end do end")]
    [InlineData("table.sort({3, 2, 1}, function() while true do end end)")]
    [InlineData("table.unpack(setmetatable({}, {__index = function() while true do end end}), 1, 9)")]
    [InlineData("string.gsub('aaa', 'a', function() while true do end end)")]
    [InlineData("TestBridge.AskAtOnce('', function() while true do end end)")]
    [InlineData("return table.unpack({}, 1, 1 << 30)", false)]
    [InlineData("local function f() return f() end local function g() return 1 + g() end f(g())", false)]
    [InlineData("local function f(s) return s:gsub('.', f) end f('x')", false)]
    public void Each_ends_soon_and_the_next_one_runs(string script, bool isStopped = true)
    {
        var begun = Stopwatch.GetTimestamp();
        var error = Assert.Throws<ScriptError>(() => scripts.Run(script));
        Assert.InRange(Stopwatch.GetElapsedTime(begun).TotalSeconds, 0, Patience + 5);
        Assert.True(!isStopped || error.Message.Contains("脚本停不下来"), error.Message);
        Assert.Equal(3L, scripts.Evaluate<long>("return 1 + 2"));
    }

    /// <summary>What stands in for Lua's own functions fails where the author has called it.</summary>
    [Theory]
    [InlineData("string.rep(nil)")]
    [InlineData("string.find('a', '[')")]
    [InlineData("string.gsub(nil, 'a', 'b')")]
    [InlineData("table.concat(nil)")]
    public void A_mistake_is_told_with_its_line(string script) =>
        Assert.Contains("]:2: ", Assert.Throws<ScriptError>(() => scripts.Run($"local a = string.rep(5, 3) assert(a == '555')\n{script}\n")).Message);

    [Fact]
    public void A_script_may_throw_away_the_ground_it_stands_on()
    {
        TestBridge.Done = scripts.Dispose;
        Assert.Throws<ScriptError>(() => scripts.Run("TestBridge.Finish() while true do end"));
        Assert.Throws<ObjectDisposedException>(() => scripts.Run("return 1"));
    }
}

/// <summary>A careless part of the game: it hands scripts what leads to files, processes and threads, or what the player types, in every way there is.</summary>
public sealed class Machine
{
    public static readonly object[] Doors =
    [
        typeof(File), typeof(File).GetMethod(nameof(File.Delete))!, typeof(File).Assembly, typeof(File).Module, Process.GetCurrentProcess(),
        Thread.CurrentThread, new FileInfo("x"), Stream.Null, Console.Out, AppDomain.CurrentDomain, Task.CompletedTask, (Action<string>)File.Delete, new Lazy<Type>(typeof(File)),
        new Engine.TextField(),
    ];

    public object Field = typeof(File);

    public object Property => typeof(File);
    public Type[] Array => [typeof(File)];
    public List<object> List => [.. Doors];
    public Dictionary<Type, Type> Dictionary => new() { [typeof(File)] = typeof(File) };
    public IEnumerable<object> Query => Doors.Where(door => door is not null);
    public Action<string> Delegate => File.Delete;

    public static Machine Make() => new();
    public static object Return(int door) => Doors[door];
    public static void CallBack(int door, Action<object> callback) => callback(Doors[door]);
    public static bool Ask(int door, Func<object, MethodInfo?, bool> callback) => callback(Doors[door], typeof(File).GetMethod(nameof(File.Delete)));
    public static object Fail() => throw new InvalidOperationException("断") { Source = typeof(File).FullName };
    public bool Use(Type type) => type is not null;
}

/*
 * Runs short Lua texts through the static LuaExecutor and checks three things: what they left in
 * TestBridge.Said, which callbacks ran, and which errors the console wrote. The constructor puts
 * the Lua files of the output folder into a bundle, and a test adds its own scripts there before
 * it starts them by name. Where a script has to wait, TestBridge.Ask parks the answer in Waiting
 * until the test calls it. The executor, the console event and the bridge are static, so the
 * constructor clears the lists and Dispose unhooks and resets the rest.
 */
using RV58.Server.Shared;

namespace Script.Tests;

/// <summary>Scripts run on the game's own boot script.</summary>
public sealed class LuaExecutorTests : IDisposable
{
    private readonly World world = new();
    private readonly Bundle scripts = new("scripts");
    private readonly List<string> errors = [];

    public LuaExecutorTests()
    {
        ScriptBridges.Add(typeof(TestBridge));
        // Both lists outlive a test, so leftovers would break the exact counts and the Single()
        // calls below.
        TestBridge.Said.Clear();
        TestBridge.Waiting.Clear();
        // The files go under the same path prefix that Add uses, so boot files and scripts of a
        // test are found alike.
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "lua"), "*.lua"))
            scripts.Add("Assets/BuildSource/lua/" + Path.GetFileName(file), new TextAsset(File.ReadAllBytes(file)));
        world.Assets.Add(scripts);
        EngineConsole.Written += Hear;
    }

    public void Dispose()
    {
        // The event is static: a handler left on it would keep this instance alive and go on
        // filling its list.
        EngineConsole.Written -= Hear;
        LuaExecutor.Reset();
        // Takes back the player that Scripts_see_the_player puts in.
        LuaExecutor.Runtime = () => null;
        world.Dispose();
    }

    /// <summary>
    /// AskAtOnce answers inside the call, so nothing waits and the callback has run before the
    /// first assertion. Ask leaves one answer waiting and IsExecuting stays true until it is given.
    /// An error ends a script like a normal end does, before or after a wait: done is 1 in all four
    /// cases.
    /// </summary>
    [Theory]
    [InlineData("TestBridge.Say(await(TestBridge.AskAtOnce, '走'))", 0, "走是")]
    [InlineData("TestBridge.Say(await(TestBridge.Ask, '走'))", 1, "好")]
    [InlineData("TestBridge.Say('话'); error('断')", 0, "话")]
    [InlineData("await(TestBridge.Ask, '走'); TestBridge.Say('话'); error('断')", 1, "话")]
    public void Whoever_starts_a_script_goes_on_when_it_ends(string text, int waits, string said)
    {
        Add("a", text);
        var done = 0;
        LuaExecutor.ExecuteLuaFileSimple("a.lua", () => done++);
        Assert.Equal(waits, TestBridge.Waiting.Count);
        Assert.Equal(waits > 0, LuaExecutor.IsExecuting);
        // List.ForEach throws when the list changes under it, so a text used here must not ask
        // again after its answer.
        TestBridge.Waiting.ForEach(answer => answer("好"));
        Assert.Equal((1, false), (done, LuaExecutor.IsExecuting));
        Assert.Equal([said], TestBridge.Said);
        Assert.Equal(text.Contains("error"), errors.Exists(line => line.Contains("a.lua:1: 断")));
    }

    /// <summary>
    /// A text that doesn't compile returns false and never calls back, so the caller has to go on
    /// by itself. One that fails while running has begun: it returns true, and its callback has run
    /// once by then.
    /// </summary>
    [Theory]
    [InlineData("if then", false)]
    [InlineData("error('断')", true)]
    public void Whoever_waits_for_a_script_hears_at_once_when_it_cannot_begin(string text, bool begins)
    {
        Add("a", text);
        var done = 0;
        Assert.Equal(begins, LuaExecutor.ExecuteLuaFileSimple("a", () => done++));
        Assert.Equal(begins ? 1 : 0, done);
        Assert.NotEmpty(errors);
    }

    [Fact]
    public void Functions_that_wait_end_in_any_order_each_for_its_own_caller()
    {
        Add("journey", "function go() TestBridge.Say(args.who .. await(TestBridge.Ask, '')) end");
        var ended = new List<int>();
        LuaExecutor.ExecuteLuaFunc("journey", "go", () => ended.Add(1), new Dictionary<string, object> { ["who"] = "甲" });
        LuaExecutor.ExecuteLuaFunc("journey", "go", () => ended.Add(2), new Dictionary<string, object> { ["who"] = "乙" });
        // Both calls wait inside the same function. Waiting[1] belongs to the second, so answering
        // it first must end 2 before 1, which fails if callbacks are kept in a plain queue.
        TestBridge.Waiting[1]("来了");
        TestBridge.Waiting[0]("也来");
        Assert.Equal([2, 1], ended);
    }

    [Fact]
    public void The_next_script_may_start_in_the_callback_of_the_one_before()
    {
        Add("a", "TestBridge.Say('一')");
        Add("b", "TestBridge.Say(await(TestBridge.Ask, ''))");
        var done = false;
        // b starts while the callback of a is running, so the executor must be done with a by
        // then. As b waits, done is still false when the outer call returns.
        LuaExecutor.ExecuteLuaFileSimple("a", () => LuaExecutor.ExecuteLuaFileSimple("b", () => done = true));
        TestBridge.Waiting.Single()("二");
        Assert.True(done);
        Assert.Equal(["一", "二"], TestBridge.Said);
    }

    /// <summary>As any other that fails.</summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("await(TestBridge.AskAtOnce, '') while true do end")]
    public void Whoever_waits_goes_on_when_a_script_doesnt_end(string text)
    {
        Add("a", text);
        var done = 0;
        // The call comes back because the executor breaks off the loop and reports it. In the
        // second text the loop comes after an await answered at once, so that path needs the limit
        // too.
        LuaExecutor.ExecuteLuaFileSimple("a", () => done++);
        Assert.Equal(1, done);
        Assert.Contains(errors, static line => line.Contains("脚本停不下来", StringComparison.Ordinal));
        // The break must not spoil the Lua state: the next text still runs and gives its value.
        Assert.True(LuaExecutor.DoString<bool>("return true"));
    }

    [Fact]
    public void A_script_may_print_as_much_as_it_likes()
    {
        // The character takes three bytes in UTF-8, so this is one print of 60000 bytes.
        Add("a", "print(('长'):rep(20000)) TestBridge.Say('完')");
        LuaExecutor.ExecuteLuaFileSimple("a");
        Assert.Equal(["完"], TestBridge.Said);
    }

    /// <summary>As battles do, which have threads of their own.</summary>
    [Fact]
    public void A_function_runs_on_the_main_thread_whoever_calls_it()
    {
        Add("a", "TestBridge.Ask('', function(answer) TestBridge.Say(answer) end)");
        LuaExecutor.ExecuteLuaFileSimple("a");
        var elsewhere = new Thread(() => TestBridge.Waiting.Single()("到"));
        elsewhere.Start();
        elsewhere.Join();
        // Join has returned, so the answer was given, yet the Lua function hasn't run. It is held
        // back until world.Step runs it on this thread.
        Assert.Empty(TestBridge.Said);
        world.Step(0.1f);
        Assert.Equal(["到"], TestBridge.Said);
    }

    [Fact]
    public void An_event_tells_its_script_where_it_is()
    {
        var context = new LuaContext { paras = "井边" };
        const string text = "function on_trigger() TestBridge.Say(para .. context.paras) end function on_load() TestBridge.Say('到了') end";
        // The flag picks the function: false calls on_load, true calls on_trigger. The text of the
        // context reaches the script as para and as context.paras, hence twice the same word.
        LuaExecutor.ExecuteLuaString(text, context, null, triggerOrLoad: false);
        LuaExecutor.ExecuteLuaString(text, context, null, triggerOrLoad: true);
        Assert.Equal(["到了", "井边井边"], TestBridge.Said);
    }

    [Fact]
    public void A_mistake_in_the_boot_script_costs_what_stands_below_it()
    {
        var main = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "lua/main.lua"));
        Add("boot", main + "nobody.greets()\nfunction part() end");
        Add("a", "TestBridge.Say(part and '晚' or '早')");
        LuaExecutor.Init("boot");
        Assert.Contains(errors, line => line.Contains($"boot.lua:{main.Count('\n') + 1}: ", StringComparison.Ordinal));
        Assert.True(LuaExecutor.ExecuteLuaFileSimple("a"));
        Assert.Equal(["早"], TestBridge.Said);
    }

    [Fact]
    public void Each_script_tells_the_file_and_the_line_of_a_mistake()
    {
        Add("a", "\nfunction go() end error('断')");
        Add("b", "\nTestBridge.Ask('', function() error('断') end)");
        var failed = 0;
        LuaExecutor.ScriptFailed += Count;
        // Three ways to fail: in the file itself, in the file while a function of it is wanted,
        // and in a Lua callback after its script has ended. Each must raise ScriptFailed once.
        foreach (var start in (Action[])[() => LuaExecutor.ExecuteLuaFileSimple("a"), () => LuaExecutor.ExecuteLuaFunc("a.lua", "go"), Answer])
        {
            errors.Clear();
            start();
            Assert.Contains(errors, static line => line.Contains(".lua:2: 断", StringComparison.Ordinal));
        }
        Assert.Equal(3, failed);
        errors.Clear();
        LuaExecutor.ExecuteLuaFunc("a", "come");
        Assert.Contains(errors, static line => line.Contains("a.lua:", StringComparison.Ordinal));

        // Who only asks has covered nothing.
        errors.Clear();
        Assert.Null(LuaExecutor.DoFileSimple<string>("a"));
        Assert.Contains(errors, static line => line.Contains("a.lua:2: 断", StringComparison.Ordinal));
        // Two more calls have written errors since the count was 3, but just one of them raised
        // the event.
        Assert.Equal(4, failed);
        LuaExecutor.ScriptFailed -= Count;

        void Count(bool isStoryTold) => failed++;

        static void Answer()
        {
            LuaExecutor.ExecuteLuaFileSimple("b");
            TestBridge.Waiting.Single()("");
        }
    }

    /// <summary>
    /// Just the boolean true counts. The 5 would pass as true in Lua itself but gives false here,
    /// as do nil and a text that doesn't compile.
    /// </summary>
    [Theory]
    [InlineData("return 1 < 2", true)]
    [InlineData("return 1 <", false)]
    [InlineData("return nil", false)]
    [InlineData("return 5", false)]
    public void A_condition_is_true_or_it_isnt(string text, bool expected) => Assert.Equal(expected, LuaExecutor.DoString<bool>(text));

    [Fact]
    public void Scripts_change_only_what_is_theirs()
    {
        ScriptBridges.Open(typeof(RankUser), isTheirs: true);
        var (user, context) = (new RankUser { Name = "甲" }, new LuaContext { paras = "井边" });
        // The allowed change stands first, because the refused one raises an error and nothing
        // after it would run.
        Add("a", "args.user.Name = args.context.paras args.context.paras = '乙'");
        LuaExecutor.ExecuteLuaFileSimple("a", args: new Dictionary<string, object> { ["user"] = user, ["context"] = context });
        Assert.Equal(("井边", "井边"), (user.Name, context.paras));
        Assert.Contains(errors, line => line.Contains("can't be changed", StringComparison.Ordinal));
    }

    [Fact]
    public void Scripts_see_the_player()
    {
        LuaExecutor.Runtime = () => new LuaContext { paras = "阿青" };
        Add("a", "TestBridge.Say(runtime.paras)");
        LuaExecutor.ExecuteLuaFileSimple("a");
        Assert.Equal(["阿青"], TestBridge.Said);
    }

    private void Add(string name, string text) =>
        scripts.Add($"Assets/BuildSource/lua/{name}.lua", new TextAsset(System.Text.Encoding.UTF8.GetBytes(text)));

    private void Hear(LineKind kind, string text, string? stack)
    {
        // Other kinds of lines are dropped, so a plain log line can't satisfy
        // Assert.NotEmpty(errors).
        if (kind == LineKind.Error)
            errors.Add(text);
    }
}

/// <summary>Stands in for the game: an operation that takes its time, and a place for what scripts say.</summary>
public static class TestBridge
{
    public static List<string> Said { get; } = [];
    /// <summary>
    /// Calling an answer doesn't take it out, so Single() holds only in a test that asks once.
    /// </summary>
    public static List<Action<string>> Waiting { get; } = [];
    public static Action? Done { get; set; }

    public static void Say(string text) => Said.Add(text);
    public static void Ask(string question, Action<string> answered) => Waiting.Add(answered);
    /// <summary>
    /// The answer arrives before this method returns, so await must cope with a callback that comes
    /// before the script has stopped to wait.
    /// </summary>
    public static void AskAtOnce(string question, Action<string> answered) => answered(question + "是");
    public static void Finish() => Done?.Invoke();

    public static object Self() => new Action(() => { });
}

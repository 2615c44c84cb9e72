using System.Diagnostics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Desktop;
using K7;
using K7.BattleGUI;
using K7.ServerAPI;
using K7Engine.Runtime;
using K7Engine.Runtime.Event;
using KXFrameWork.Rpc.Inner;
using RV58.Server.Shared;

namespace App.Tests;

/// <summary>
/// The game as it runs for a player, in this process and without a display, with its own game host beside it:
/// <code>
/// [Collection(WholeGame.Tests)]
/// public sealed class ShopPanelTests(WholeGame game)
/// {
///     [Fact]
///     public void An_orb_costs_its_price()
///     {
///         var player = game.NewPlayer();
///         var shop = game.Open&lt;ShopPanel&gt;();
///         …
///         Assert.Empty(game.Errors);
/// </code>
/// It boots once for all tests that use it.
/// </summary>
public sealed class WholeGame : ScreenTest
{
    public const string Tests = "The whole game";

    private static readonly string
        folder = Directory.CreateTempSubdirectory().FullName,
        program = Path.GetFullPath(Path.Combine(
            AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory))));

    private static readonly EngineFacts facts = EngineFacts.OfGame("QinglanValley") with
    {
        DataPath = Path.Combine(program, "StreamingAssets"),
        StreamingAssetsPath = Path.Combine(program, "StreamingAssets"),
        PersistentDataPath = folder,
    };

    private LocalGameHost host;
    private int players;

    public WholeGame() : base(new() { Preferences = new(Path.Combine(folder, "preferences.json")) })
    {
        Clock = FrameClock.Of(World);
        host = StartHost();
        GameContent.Open(World, facts.StreamingAssetsPath);
        KXBootAppEx.ComplexBindPrepareA();
        World.Complete(BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null));
        AwaitHost();
    }

    /// <summary>The time of battles in this process.</summary>
    public FrameClock Clock { get; }

    /// <summary>The framework asks for its host once, and other tests of this process may be first.</summary>
    [ModuleInitializer]
    internal static void UseHost() => EngineHost.Use(facts);

    /// <summary>Leaves nothing of earlier tests: no window, no story that is being told, no battle that plays by itself, no complaint.</summary>
    public void Clear()
    {
        // Each test runs on a thread of its own; what it awaits goes on with the frames, as in the game.
        SynchronizationContext.SetSynchronizationContext(World.MainThread);
        K7.GameMap.LuaExecutor.Reset();
        // The lobby may be on its way, and would take the place of what comes now.
        Within(10, () => !IsOpen<LoadingPanelUI>());
        // A login that ends while it still looks for its host complains, and may do so when the next test listens.
        Within(10, () => !IsOpen<LoginPanel>() || KnowsServer());
        World.Preferences.Delete("AutoBattle");
        UIManager.Instance.CloseAllWindows();
        // What windows still asked the host for.
        Within(10, () => !AwaitsAnswer());
        UIManager.Instance.CloseAllWindows();
        Errors.Clear();
        LastToast = null;
    }

    /// <summary>Somebody who enters the game for the first time.</summary>
    public GameData NewPlayer(string name = "试剑人")
    {
        Clear();
        var data = World.Complete(QuickLogin.Enter($"player{++players}", "secret", name + players));
        Wait(0.3f);
        return data;
    }

    /// <summary>Lets a battle end, and leaves its result.</summary>
    public void LeaveBattle()
    {
        Until(static () => BattleController.I is { m_OverPanel: { IsActive: true, m_CloseButton.IsUsable: true } });
        Tap(BattleController.I!.m_OverPanel.m_CloseButton);
    }

    /// <summary>The newest player comes again, after the game and its host were killed in the middle of whatever they did.</summary>
    public GameData KillAndReturn()
    {
        Kill();
        return World.Complete(QuickLogin.Enter($"player{players}", "secret", ""));
    }

    /// <summary>Game and host are gone in the middle of whatever they did, and another host waits on the same folder.</summary>
    public void Kill()
    {
        GameHostApiCtrl.LoginOut();
        LoseHost();
        host.Dispose();
        host = StartHost();
        AwaitHost();
        Clear();
    }

    /// <summary>The host is gone, until the next one is there.</summary>
    public void LoseHost() => Process.GetProcessById(host.ProcessId!.Value).Kill();

    /// <summary>As after the start: the title, with the login window.</summary>
    /// <param name="isFirst">Nobody has logged in on this machine before.</param>
    public void Begin(bool isFirst = true)
    {
        Clear();
        if (isFirst)
            World.Preferences.DeleteAll();
        if (!ProcedureComponent.IsValid)
        {
            _ = World.Scenes.Load("Title").Result;
            _ = World.Scenes.Load("Start", add: true).Result;
        }
        else
        {
            // Whoever has logged out already sees the title; other tests closed its window.
            GameEventManager.Instance.Send(ProcedureComponent.Instance.CurrentProcedure is RV58.LoginProcedure ? ClientEventID.EnterLoginProcedure : ClientEventID.Logout);
        }
        Until(() => IsOpen<LoginPanel>() && KnowsServer());
        Wait(0.3f);
    }

    /// <summary>As <see cref="ScreenTest.Within"/>, but with frames that take as long as for a player: for battles in a room elsewhere.</summary>
    public bool WithinReal(float seconds, Func<bool> holds)
    {
        var start = Stopwatch.GetTimestamp();
        for (var last = start; !holds(); Thread.Sleep(5))
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > seconds)
                return false;
            var now = Stopwatch.GetTimestamp();
            World.Step((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            Look();
            last = now;
        }
        return true;
    }

    public override void Dispose()
    {
        // Each test looks at its own.
        Errors.Clear();
        base.Dispose();
        GameHostApiCtrl.LoginOut();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private bool KnowsServer() => Window<LoginPanel>().m_ServerButton.Label!.Text.Length > 0;

    private static LocalGameHost StartHost() => LocalGameHost.Start(program, Path.Combine(folder, "Host"), forDevelopers: true);

    /// <summary>Without frames, which would take the processor from it.</summary>
    private static void AwaitHost() => Task.Run(LocalGameHost.Ready).Wait();

    /// <summary>Hosts and rooms answer in real time, however fast the frames are.</summary>
    protected override void Step()
    {
        base.Step();
        if (WaitsForOthers())
            Thread.Sleep(1);
    }

    private static bool WaitsForOthers() =>
        GameHostApiCtrl.Current is not { RpcClient.IsConnected: true } || AwaitsAnswer() || BattleView.I is { IsFakeServer: false };

    private static bool AwaitsAnswer() =>
        GameHostApiCtrl.Current?.RpcClient is { } link && Enumerable.Range(0, RpcClientImpl.Max_Queue_Count).Any(queue => link.GetWaiting(queue) > 0);
}

[CollectionDefinition(WholeGame.Tests)]
public sealed class WholeGameCollection : ICollectionFixture<WholeGame>;

/*
 * Disturbs the running game by logouts, lost hosts, a second login and orders for impossible
 * battles, and checks where the player ends up. Go takes a new player through the login to the
 * lobby, into the loading of a battle or into the battle itself. ReturnFromTitle waits for a
 * settled title and then logs in another player, which proves that the game is still playable.
 * CallNextHost makes one call and expects it to succeed after a host was lost. The tests share one
 * WholeGame, so each has to leave it in a state from which the next can begin.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using K7.Battle.FakeBattleServer;
using K7.BattleGUI;
using K7.ServerAPI;
using K7Engine.Runtime;
using K7Engine.Runtime.Event;
using RV58;
using RV58.Server.Shared;
using Scripts.GUI.Logic;

namespace App.Battles.Tests;

/// <summary>Whatever goes wrong, wherever the player is: he is told, and gets back to where he can go on.</summary>
[Collection(WholeGame.Tests)]
public sealed class TroubleTests(WholeGame game)
{
    /// <summary>
    /// Go passes through these in order: Loading and Battle both lead by way of the lobby, and
    /// Loading stops as soon as the battle procedure is current.
    /// </summary>
    public enum Place { Lobby, Loading, Battle }

    [Theory]
    [InlineData(Place.Lobby)]
    [InlineData(Place.Loading)]
    [InlineData(Place.Battle)]
    public void A_logout_leads_to_the_title_from_everywhere(Place place)
    {
        Go(place);
        // Compared here and again after the return, since neither the way in nor the logout may
        // leave the sound at another volume than the player's.
        Assert.Equal(Chosen, AudioManager.Instance!.m_EffectSource.Volume);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        ReturnFromTitle(isQuiet: true);
        Assert.Equal(Chosen, AudioManager.Instance!.m_EffectSource.Volume);
    }

    /// <summary>How loud the player wants buttons to be.</summary>
    private float Chosen => game.World.Preferences.VolumeOf("EffectVolume");

    [Fact]
    public void Who_leaves_before_the_host_has_answered_hears_of_no_error()
    {
        Go(Place.Lobby);
        // Not waited for on purpose: the logout has to come while the call is still open.
        var asked = GameHostApiCtrl.Current!.SetKeyValues("anything", "1");
        GameHostApiCtrl.LoginOut();
        game.Until(() => asked.IsCompleted);
        // The failure belongs to the task and whoever asked; the player must not be bothered with
        // a question about it.
        Assert.NotNull(asked.Exception);
        Assert.Null(game.Question);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        ReturnFromTitle();
    }

    [Fact]
    public void Whose_account_is_used_elsewhere_is_told_and_leaves()
    {
        Go(Place.Battle);
        // The second login uses the stored token of the same account while the battle is running.
        // The notice then has to reach the player in the battle.
        game.World.Complete(LogInElsewhere());
        game.Until(() => game.Question == "账号在别处登录");
        game.Answer(confirm: true);
        ReturnFromTitle();

        static async Task LogInElsewhere()
        {
            using var login = new LoginLogic();
            await login.Init();
            var other = new GameHostApi();
            await other.Init(GameHostApiCtrl.Url);
            // A refused login would disturb nobody, so the test would wait for the notice in vain;
            // this tells the reason at once.
            Assert.Equal(TokenLoginRetCode.Success, (await other.TokenLogin(login.TokenRecords[0].Token!, "")).RetCode);
            other.Destroy("");
        }
    }

    [Fact]
    public void A_logout_on_the_way_into_the_lobby_leads_back_to_the_title()
    {
        // Go isn't used here because it waits for the lobby, and this logout has to come before
        // that, as soon as the main procedure is current.
        game.Begin();
        game.NewPlayer();
        game.Wait(0.5f);
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(() => ProcedureComponent.Instance.CurrentProcedure is MainGameProcedure);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        game.Until(() => ProcedureComponent.Instance.CurrentProcedure is LoginProcedure);
        // The lobby may have been on its way, and come for a moment.
        game.Wait(1);
        game.Until(() => IsOpen("Title"));
        game.Wait(0.5f);
        Assert.False(game.IsOpen<MainPanel>(), "The lobby opened for nobody");
        ReturnFromTitle();

        bool IsOpen(string scene) => game.World.Scenes.Open.Any(open => open.Name == scene);
    }

    [Theory]
    [InlineData(Place.Lobby)]
    [InlineData(Place.Battle)]
    public void Another_host_takes_the_place_of_a_lost_one_and_the_game_goes_on(Place place)
    {
        Go(place);
        game.LoseHost();
        CallNextHost();
    }

    /// <summary>Another user of the machine may wait for the host's port. Calls have secrets in them.</summary>
    [Fact]
    public void Who_takes_the_port_of_a_lost_host_hears_nothing()
    {
        Go(Place.Lobby);
        // The host still holds the port at this point, so the stranger keeps trying and gets it
        // when the host is lost.
        using var stranger = new Stranger(new Uri(LoginLogic.FirstAddress).Port);
        game.LoseHost();
        // Waits in real time and blocks this thread. The next call is made after the stranger has
        // the port, or his silence would prove nothing.
        Assert.True(SpinWait.SpinUntil(() => stranger.HasPort, TimeSpan.FromSeconds(20)));
        // The first round replaces the first host and loses its successor too; the second round
        // has to find yet another one.
        for (var i = 0; i < 2; i++)
        {
            CallNextHost();
            if (i == 0)
                game.LoseHost();
        }
        Assert.Equal("", stranger.Heard);
        // A new login goes the same way.
        GameEventManager.Instance.Send(ClientEventID.Logout);
        ReturnFromTitle();
        Assert.Equal("", stranger.Heard);
    }

    /// <summary>A kind or a field that nobody knows is as bad as a scene without a file.</summary>
    [Theory]
    [InlineData((BattleWarp.Type)99, "")]
    [InlineData(BattleWarp.Type.PVE, "nowhere")]
    public void A_battle_that_cannot_begin_leads_back_to_the_lobby(BattleWarp.Type kind, string field)
    {
        Go(Place.Lobby);
        var calledOff = false;
        GameEventManager.Instance.Send(ClientEventID.BattleStart, new BattleWarp
        {
            BattleType = kind, BattleKey = field, Player = new(), CalledOff = () => calledOff = true,
        });
        // Both are needed: whoever ordered is told through CalledOff, and the player sees the
        // lobby again.
        Assert.True(game.Within(60, () => calledOff && game.IsOpen<MainPanel>()), $"He is nowhere: {string.Join("\n", game.Errors)}");
        Assert.IsType<MainGameProcedure>(ProcedureComponent.Instance.CurrentProcedure);
        game.Until(() => game.LastToast == "战斗无法开始");
    }

    [Fact]
    public void Nobody_goes_anywhere_else_once_a_battle_is_ordered()
    {
        Go(Place.Lobby);
        GameEventManager.Instance.Send(ClientEventID.BattleStart, new BattleWarp { BattleType = BattleWarp.Type.PVE, BattleKey = "nowhere", Player = new() });
        // Comes right after the order, with no wait in between, so the gate must already refuse
        // while the lobby is still there.
        Assert.Throws<InvalidOperationException>(() => game.World.Tap(game.World.Scenes.First<ValleyGate>()!));
        // Waits for the order to fail, so that it doesn't reach into the next test.
        game.Until(() => game.LastToast == "战斗无法开始");
    }

    [Fact]
    public void An_order_for_no_battle_leaves_the_lobby_as_it_was()
    {
        Go(Place.Lobby);
        // The type is spelled out because null alone doesn't tell the compiler which kind of event
        // this is.
        GameEventManager.Instance.Send<BattleWarp>(ClientEventID.BattleStart, null!);
        // Without this step the next wait could end at once, in the lobby that hasn't been left
        // yet.
        game.Until(() => ProcedureComponent.Instance.CurrentProcedure is BattleProcedure);
        game.Until(() => ProcedureComponent.Instance.CurrentProcedure is MainGameProcedure && game.IsOpen<MainPanel>());
    }

    [Fact]
    public void Nobody_is_led_into_a_battle_that_the_last_player_had_ordered()
    {
        Go(Place.Lobby);
        // Order and logout are sent one after the other with no wait between them, so the order is
        // still open when the player leaves.
        GameEventManager.Instance.Send(ClientEventID.BattleStart, new BattleWarp { Player = new() });
        GameEventManager.Instance.Send(ClientEventID.Logout);
        ReturnFromTitle();
        Assert.False(game.Within(1, () => ProcedureComponent.Instance.CurrentProcedure is BattleProcedure));
    }

    [Fact]
    public void A_frame_of_a_battle_makes_no_garbage_while_nothing_happens()
    {
        Go(Place.Battle);
        FakeLogicV2.Instance.GetBattleTask()!.Battle.PauseBattle();
        game.Wait(3);
        game.Clock.StandsStill = true;
        // The list may grow inside Add, but by then the difference has been taken, and the next
        // reading starts afterwards. Its own memory is therefore not counted.
        var made = new List<long>();
        for (var i = 0; i < 60; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.World.Step();
            made.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        game.Clock.StandsStill = false;
        // The host may say something in between.
        made.Sort();
        // After sorting, index 30 is the 31st of 60 values. A zero there means that at least 31
        // frames allocated nothing on this thread, and up to 29 may have been disturbed.
        Assert.Equal(0, made[30]);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        ReturnFromTitle();
    }

    private void Go(Place place)
    {
        game.Begin();
        game.NewPlayer();
        // Closing the title at once cuts its link short.
        game.Wait(0.5f);
        // What went wrong before this point isn't held against the test.
        game.Errors.Clear();
        foreach (var story in (string[])["lobby", "main"])
            game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_" + story, "1"));
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(0.5f);
        if (place == Place.Lobby)
            return;
        game.Tap(game.Window<MainPanel>().m_InfiniteTowerButton);
        // The panel can be open while an answer from the host is still awaited, and a tap has to
        // wait for both.
        game.Until(() => game.IsOpen<InfiniteTowerPanel>() && !game.IsOpen<ConnectingPanel>());
        game.Wait(0.5f);
        game.Tap(game.Window<InfiniteTowerPanel>().m_BattleDetailWidget.m_StartBattleButton);
        game.Until(() => ProcedureComponent.Instance.CurrentProcedure is BattleProcedure);
        if (place == Place.Battle)
            Assert.True(game.Within(30, () => BattleView.I?.IsBattling() == true), "No battle began");
    }

    private void ReturnFromTitle(bool isQuiet = false)
    {
        // An open title isn't enough: the connection of the last player must be gone too, or the
        // new login would meet it.
        Assert.True(game.Within(30, () => game.IsOpen<LoginPanel>() && GameHostApiCtrl.Current is null), $"He is nowhere but {ProcedureComponent.Instance.CurrentProcedure} {string.Join(' ', UIManager.Instance.GetAllWindowList().Select(open => open.GetType().Name))} {game.Question} {GameHostApiCtrl.Current}: {string.Join("\n", game.Errors)}");
        Assert.True(game.Within(30, () => !game.IsOpen<LoadingPanelUI>() && !game.IsOpen<ConnectingPanel>()));
        Assert.IsType<LoginProcedure>(ProcedureComponent.Instance.CurrentProcedure);
        // One that was on its way may come for a moment.
        game.Until(() => BattleView.I is null);
        // The server button gets its text some time after the panel opens, and the login waits for
        // that.
        game.Until(() => game.Window<LoginPanel>().m_ServerButton.Label!.Text.Length > 0);
        // Errors count for those who ask for quiet; the other tests cause trouble that may well be
        // logged.
        Assert.True(!isQuiet || game.Errors.Count == 0, string.Join("\n", game.Errors));
        // Ends in the lobby with another player, so a caller can go on checking from there.
        game.NewPlayer();
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
    }

    private void CallNextHost()
    {
        // The call is made after the loss, so it can be answered just by a host that has taken
        // over.
        var asked = GameHostApiCtrl.Current!.SetKeyValues("anything", "1");
        Assert.True(game.WithinReal(60, () =>
        {
            // On a slow machine it takes so long that the player is asked.
            if (game.Question is not null)
                game.Answer(confirm: true);
            return asked.IsCompleted;
        }), "Nobody answers");
        // A failed task is completed as well, so success is checked apart from the waiting.
        Assert.True(asked.IsCompletedSuccessfully);
    }
}

/// <summary>Takes a port as soon as it is free, and writes down what is said to it.</summary>
internal sealed class Stranger : IDisposable
{
    /// <summary>
    /// Filled by readers on other threads while a test looks at it, so both sides lock it.
    /// </summary>
    private readonly StringBuilder heard = new();
    private readonly TcpListener listener;
    /// <summary>
    /// Set by whoever disposes and read by the listening thread, which leaves its loops by it.
    /// </summary>
    private volatile bool isOver;

    public Stranger(int port)
    {
        listener = new(IPAddress.Loopback, port);
        new Thread(Listen) { IsBackground = true }.Start();
    }

    public bool HasPort { get; private set; }

    public string Heard
    {
        get
        {
            lock (heard)
                return heard.ToString();
        }
    }

    public void Dispose()
    {
        isOver = true;
        // Ends an AcceptTcpClient that is still waiting; the exception it throws there lets the
        // thread finish.
        listener.Dispose();
    }

    private void Listen()
    {
        while (!HasPort && !isOver)
        {
            try
            {
                listener.Start();
                HasPort = true;
            }
            catch (SocketException)
            {
                // Not yet.
            }
        }
        while (!isOver)
        {
            try
            {
                // Read comes back at its first unfinished wait, so a client who stays silent
                // doesn't keep the next one out.
                Read(listener.AcceptTcpClient());
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                return;
            }
        }
    }

    private async void Read(TcpClient client)
    {
        using (client)
        {
            var buffer = new byte[4096];
            try
            {
                while (await client.GetStream().ReadAsync(buffer) is > 0 and var read)
                    lock (heard)
                        heard.Append(Encoding.Latin1.GetString(buffer, 0, read));
            }
            catch (IOException)
            {
                // He was left without a word.
            }
        }
    }
}

/*
 * Tests what happens around the story maps: going in and out by gates, menus, signposts and
 * benches, fights on the road, logging out, and what the host and the memory keep. Most tests
 * begin with EnterValley, which opens the lobby directly, or with EnterValleyFromTitle, which
 * passes through the title and the windows after it. From there MapPlayer walks, chooses offers
 * and reads talks, while StoryState and the host's data show what was remembered. The game is
 * shared through the test collection, so errors that a test provokes on purpose are cleared by
 * that test.
 */
using System.Runtime.CompilerServices;
using Engine;
using K7.BattleGUI;
using K7.GameMap;
using K7.ServerAPI;
using K7Engine.Runtime.Event;
using Scripts.GameMap;

namespace App.Stories.Tests;

/// <summary>Story maps as players know them: by taps, with the host that remembers what they did.</summary>
[Collection(WholeGame.Tests)]
public sealed class MapTests(WholeGame game) : IDisposable
{
    private readonly MapPlayer player = new(game);

    public void Dispose() => player.Vanish();

    [Fact]
    public void The_gate_in_the_lobby_leads_into_the_valley_and_a_bench_back()
    {
        EnterValley();
        Assert.Equal("shanlu", player.Map);

        player.Do("裴九斤");
        player.Read();
        // Reading the talk to its end is what moves the story on; the way back to the lobby is
        // tried after that.
        Assert.Equal("酒", StoryState.Get("山道"));

        game.World.Tap(player.GoTo("石凳"));
        // Whoever is on his way can't leave twice.
        Assert.Empty(player.Offers);
        // Leaving takes a while, so the test waits for the lobby's scene instead of expecting it
        // right after the tap.
        game.Until(() => player.Map == "MainScene");
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void The_menu_of_a_map_leads_back_to_the_lobby_too()
    {
        EnterValley();
        var buttons = game.World.Scenes.First<GameMapUI>()!;
        game.Tap(buttons.m_funcButton);
        game.Wait(1);
        game.Tap(buttons.m_funcButtonsParent.Owner.Find("BtnLobby")!.Get<Button>()!);
        game.Until(() => player.Map == "MainScene");
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void The_gate_up_the_mountain_leads_to_the_lobby_where_the_way_goes_on()
    {
        EnterValley();
        // The gate can't be found while its root 换岗后 is inactive. Switching that root on by hand
        // spares playing the story up to that point.
        Assert.Null(game.World.Scenes.Find("寨门"));
        game.World.Scenes.Active.Roots.First(root => root.Owner.Name == "换岗后").Owner.Active = true;
        player.StandBefore(game.World.Scenes.Find("寨门")!);
        player.Do("寨门");
        player.Read();
        game.Until(() => player.Map == "MainScene");
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void A_sign_hangs_over_what_can_be_done_and_over_nothing_else()
    {
        EnterValley();
        // Each thing is tried from the same spot with two turns, so the direction of his look is
        // what makes the difference: at 0 the offer and the sign show, at 180 neither does.
        foreach (var (name, turn) in ((string, float)[])[("石磐", 0), ("石磐", 180), ("井", 0), ("井", 180)])
        {
            player.StandBefore(game.World.Scenes.Find(name)!);
            // Set after StandBefore, so that this turn is the one that holds when the offers are
            // judged.
            player.Me.Rotation = Quaternion.FromEuler(0, turn, 0);
            game.Wait(0.5f);
            Assert.Equal(turn == 0, player.Offers.Any(offer => offer.Label!.Text.EndsWith($"({name})", StringComparison.Ordinal)));
            Assert.Equal(turn == 0, game.World.Scenes.Find(name)!.Find("temp InteractTag")!.Get<SpriteRenderer>()!.Enabled);
        }
    }

    [Fact]
    public void A_fight_on_the_road_leads_back_to_the_road()
    {
        EnterValleyFromTitle();
        var heard = new List<string>();
        player.Heard = heard.Add;
        // IndexOf gives -1 for an answer that isn't there, so the larger number is the one that
        // is: if 不给。 stands at 1 and 动手。 is missing, Max(1, -1) picks 1.
        player.Answer = (_, answers) => Math.Max(answers.ToList().IndexOf("不给。"), answers.ToList().IndexOf("动手。"));
        player.StandBefore(game.World.Scenes.Find("阿桩")!);
        player.Do("阿桩");
        player.Read();
        Assert.True(game.Within(20, () => BattleView.I?.IsBattling() == true), $"No fight began: {string.Join("\n", game.Errors)}");
        // The battle plays itself at four times the speed, so that it can be decided within the 90
        // seconds allowed below.
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        BattleView.I!.SetTimeScale(4, true);
        // WinTeamId stays below zero until the fight is decided. Either side may win here, which
        // is why two closing lines are accepted later.
        Assert.True(game.Within(90, () => BattleView.I.WinTeamId >= 0), "Nobody won");
        game.LeaveBattle();

        // The map alone is not enough: the talk that the fight interrupted has to come up again
        // before it can be read to its end.
        game.Until(() => player.Map == "shanlu" && player.Talk is not null);
        player.Read();
        Assert.Contains(heard[^1], (string[])["<color=yellow>阿桩</color>\n回去就说，我们拼死拦过。", "<color=yellow>阿桩</color>\n……哎，别躺路上。躺路上要收钱的。"]);
        Assert.True(player.IsFree);
        // The lobby's panel may still be open after the fight, provided that it is not showing.
        Assert.False(game.IsOpen<MainPanel>() && game.Window<MainPanel>().Owner.ActiveInHierarchy);
        // He must be back on the road at x = 0, z = 27; his height is left out of the comparison.
        Assert.Equal(new Vector3(0, 0, 27), player.Me.Position with { y = 0 });

        // And out of the game from there.
        var buttons = game.World.Scenes.First<GameMapUI>()!;
        game.Tap(buttons.m_funcButton);
        game.Wait(1);
        game.Tap(buttons.m_funcButtonsParent.Owner.Find("BtnSystem")!.Get<Button>()!);
        game.Answer(confirm: true);
        game.Until(game.IsOpen<LoginPanel>);
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void Who_logs_out_in_the_middle_of_a_talk_sees_the_title_and_begins_anew()
    {
        EnterValleyFromTitle();
        player.StandBefore(game.World.Scenes.Find("裴九斤")!);
        player.Do("裴九斤");
        game.Until(() => player.Talk is not null);
        // Sent while the talk is still open, so logging out has to clear away a conversation that
        // waits for an answer.
        GameEventManager.Instance.Send(ClientEventID.Logout);
        game.Until(game.IsOpen<LoginPanel>);
        // Gives anything left of the old talk time to show up before the checks that nothing but
        // the login panel is visible.
        game.Wait(3);
        Assert.Null(player.Talk);
        Assert.Equal([nameof(LoginPanel)], UIManager.Instance.GetAllWindowList().Where(open => open.Owner.ActiveInHierarchy).Select(open => open.GetType().Name));
        Assert.Empty(player.Complaints);

        // The second visit uses a new player, and the same talk has to lead to 酒 just as on a
        // first visit.
        EnterValley();
        player.Do("裴九斤");
        player.Read();
        Assert.Equal("酒", StoryState.Get("山道"));
    }

    [Fact]
    public void The_picture_of_the_valley_leads_to_another_map_and_the_host_remembers_it()
    {
        EnterValley();
        var buttons = game.World.Scenes.First<GameMapUI>()!;
        game.Tap(buttons.m_funcButton);
        game.Wait(1);
        var map = buttons.m_funcButtonsParent.Owner.Find("BtnMap")!.Get<Button>()!;
        game.Tap(map);
        var places = buttons.m_SceneSelectPanel!;
        // Before the first chapter is done the other map must not be offered; the buttons are
        // checked again by use once the state is set.
        Assert.DoesNotContain("听雨渡", places.m_SelectButtons.Where(button => button.IsActive).Select(button => button.Label!.Text));
        // The panel is closed here and opened again after the state has changed, so that its
        // buttons are judged anew.
        game.World.Tap(Key.Escape);

        // The first chapter opens the way.
        StoryState.Set("山道", "换岗");
        game.Tap(map);
        game.Tap(places.m_SelectButtons.First(button => button.Label!.Text == "听雨渡"));
        game.Tap(places.m_ConfirmButton);
        game.Until(() => player.Map == "dukou" && player.IsFree);
        // The player may arrive before the host's data shows the new scene, so this is awaited
        // separately.
        game.Until(() => GameHostApiCtrl.Current!.Root!.RpgData.CurrentScene?.Key == "sc_dukou");
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void A_signpost_leads_to_another_map_and_the_host_remembers_it()
    {
        game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.SwitchToSceneInChapter("dukou"));
        Assert.True(game.World.Complete(K7SceneLoader.LoadScene(null, null)));
        game.Until(() => player.Map == "dukou" && player.IsFree);
        player.StandBefore(game.World.Scenes.Find("路牌")!);
        player.Do("路牌");
        player.Read();
        game.Until(() => player.Map == "shanlu" && GameHostApiCtrl.Current!.Root!.RpgData.CurrentScene?.Key == "sc_shanlu");
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void Who_stands_on_a_map_that_is_gone_begins_at_the_first()
    {
        game.NewPlayer();
        var story = GameHostApiCtrl.Current!.Root!.RpgData;
        // A key without a map makes LoadScene fall back to shanlu and leave exactly one error that
        // names the key.
        story.CurrentScene!.Key = "sc_gone";
        Assert.True(game.World.Complete(K7SceneLoader.LoadScene(null, null)));
        game.Until(() => player.Map == "shanlu" && player.IsFree);
        Assert.Contains("sc_gone", Assert.Single(game.Errors));
        game.Errors.Clear();
    }

    [Fact]
    public void A_map_leaves_the_memory_with_its_player()
    {
        EnterValley();
        // Look takes only names and weak references, which don't keep the valley's objects alive
        // by themselves.
        var things = Look();
        GameEventManager.Instance.Send(ClientEventID.Logout);
        // The title takes the valley's place before the assets are released, since objects of a
        // scene still in use would stay alive.
        game.World.Complete(game.World.Scenes.Load("Title").AsTask());
        game.Wait(1);
        game.World.Assets.Release(recent: true);
        Assert.Empty(things.Where(static thing => thing.Object.IsAlive).Select(static thing => thing.Name));

        // What a method has touched may count as used until it ends.
        [MethodImpl(MethodImplOptions.NoInlining)]
        List<(string Name, WeakReference Object)> Look() => [.. game.World.Scenes.Active.Roots.Select(static thing => (thing.Owner.Name, new WeakReference(thing)))];
    }

    [Fact]
    public void A_place_may_have_a_few_lines_of_script_instead_of_a_graph()
    {
        game.NewPlayer();
        game.World.Complete(K7SceneLoader.LoadScene(null, null));
        var place = game.World.Scenes.Find("井")!.Get<SampleGameEvent>()!;
        // The graph is taken away so that the event runs the script set next.
        place.m_NodeGraph = null;
        // The script asks, tells the answer's number, plays an animation and then fails on
        // purpose, so one click tests the bridge and the handling of errors.
        place.m_LuaTriggerContent = """
            local i = await(K7LuaBridge.Select, "lu_xiaoman", "先看哪边？", {"左边", "右边"})
            await(K7LuaBridge.Talk, nil, "你看了第" .. i .. "边。")
            K7LuaBridge.PlayAnimation(evt.Owner, "open")
            error("井绳断了")
            """;
        var heard = new List<string>();
        (player.Heard, player.Answer) = (heard.Add, (_, answers) => Math.Max(0, answers.ToList().IndexOf("右边")));
        player.StandBefore(place.Owner);
        player.Do("井");
        game.Until(() => player.Talk is not null);
        player.Read();
        // 右边 is the second answer, yet the script prints 1: the number that Select hands back
        // counts from 0, unlike the positions in a Lua table.
        Assert.Equal(["先看哪边？", "你看了第1边。"], heard);

        // What goes wrong in it is told, and the player goes on.
        game.Until(() => game.Errors.Exists(error => error.Contains("井绳断了")));
        game.Errors.Clear();
        // Another talk after the failure shows that the broken script has not left the player
        // stuck; its lines raise the count above the two heard before.
        player.Do("裴九斤");
        player.Read();
        Assert.True(heard.Count > 2);
    }

    /// <summary>With all that happens between the windows, as the game does it.</summary>
    private void EnterValleyFromTitle()
    {
        game.Begin();
        game.NewPlayer();
        GameEventManager.Instance.Send("LoginSuccess");
        // Without what a newcomer is told first.
        game.Until(game.IsOpen<SimpleDialogUI>);
        // The script is reset before its windows are closed, so that it doesn't carry on with the
        // next thing it had to tell.
        LuaExecutor.Reset();
        UIManager.Instance.CloseWindow<SimpleDialogUI>();
        UIManager.Instance.CloseWindow<AVGBackground>();
        game.Tap(game.World.Scenes.First<ValleyGate>()!);
        game.Until(() => player.Map == "shanlu" && player.IsFree);
    }

    private void EnterValley()
    {
        // Skips the title and the login event: the player is made first because the lobby opens
        // with his data.
        game.NewPlayer();
        game.World.Complete(LobbyScene.Open());
        // Without what a newcomer is told first.
        game.Wait(1);
        game.Clear();
        game.Wait(0.3f);
        game.Tap(game.World.Scenes.First<ValleyGate>()!);
        // Any scene but the lobby will do here; tests that care which map it is check that
        // themselves.
        game.Until(() => player.Map != "MainScene" && player.IsFree);
        game.Wait(0.5f);
    }
}

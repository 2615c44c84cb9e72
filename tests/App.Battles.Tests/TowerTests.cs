/*
 * Plays the infinite tower and its dungeons through taps on their panels, and checks orders,
 * rewards, messages and unlocking. The constructor begins a game with a new player and listens to
 * four events of the shared GameEventManager; the handlers fill a log and keep the last battle
 * order. Most often a test wins some floors through the host, taps the start button and calls End,
 * which answers the kept order as if the battle were over. One test logs in and has its battle
 * really fought. Dispose takes the four listeners off again, or they would go on hearing the tests
 * that follow.
 */
using Engine;
using K7.BattleGUI;
using K7.BattleSystem.ServerShared;
using K7Engine.Runtime.Event;
using K7.ServerAPI;
using RV58.Bean;
using RV58.Server.Shared;
using Scripts.GUI.Logic;

namespace App.Battles.Tests;

/// <summary>The main road, as far as battles: those are only ordered here, and end as the test says.</summary>
[Collection(WholeGame.Tests)]
public sealed class TowerTests : IDisposable
{
    private readonly WholeGame game;
    private readonly GameData player;
    /// <summary>
    /// Lines are added as the events arrive, so a comparison with the whole list also proves that
    /// nothing came twice or too early.
    /// </summary>
    private readonly List<string> events = [];
    /// <summary>
    /// Stays null until a battle is ordered, which is how a test sees that a refused start sent
    /// nothing. A later order replaces it.
    /// </summary>
    private BattleWarp? order;

    public TowerTests(WholeGame game)
    {
        this.game = game;
        // Who is in the lobby would really go to fight.
        game.Begin();
        player = game.NewPlayer();
        // Whoever has been here before isn't welcomed again.
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_main", "1"));
        GameEventManager.Instance.AddEventListener<string>(ClientEventID.OnStartInfiniteTowerBattle, Started);
        GameEventManager.Instance.AddEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
        GameEventManager.Instance.AddEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, Finished);
        GameEventManager.Instance.AddEventListener(ClientEventID.TriggerGuide, Guide);
    }

    public void Dispose()
    {
        // Removal finds its listener because a delegate made from the same method and object
        // equals the one that was added.
        GameEventManager.Instance.RemoveEventListener<string>(ClientEventID.OnStartInfiniteTowerBattle, Started);
        GameEventManager.Instance.RemoveEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
        GameEventManager.Instance.RemoveEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, Finished);
        GameEventManager.Instance.RemoveEventListener(ClientEventID.TriggerGuide, Guide);
    }

    [Fact]
    public void A_won_floor_pays_tells_what_it_opened_and_leads_to_the_next()
    {
        // Two wins, for floors 1 and 2, leave the player before floor 3, the key expected in the
        // order.
        for (var floor = 1; floor < 3; floor++)
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        var panel = game.Open<InfiniteTowerPanel>();
        // Read after the two wins, so that the difference below is the first reward of floor 3
        // alone.
        var money = player.Money;
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        Assert.Equal((BattleWarp.Type.InfinityTower, "3", 4), (order!.BattleType, order.BattleKey, order.Player!.Roles.Count));

        End(isWin: true);
        game.Until(game.IsOpen<ShowBonusPanel>);
        Assert.Equal(["start 3", "order", "won 3"], events);
        Assert.Equal(money + InfiniteFloorBean.Get("3")!.FirstMoney, player.Money);
        // Gives a message the time to come too early: what was unlocked is to be told after the
        // reward is closed, not over it.
        game.Wait(0.3f);
        Assert.Null(game.Question);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        Assert.Equal("恭喜通关，您已解锁副本旧钱庄·前柜", game.Question);
        game.Answer(confirm: true);
        Assert.StartsWith("旧钱庄的伙计", game.Question);
        game.Answer(confirm: true);
        // The guide has to wait until both messages are answered, so it stands at the end of the
        // log.
        Assert.Equal("guide", events[^1]);

        // The panel has stayed open since floor 3, so it must have moved on to floor 4 by itself.
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        Assert.Equal("4", order.BattleKey);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void At_its_end_the_road_tells_that_it_is_won()
    {
        game.World.Complete(GameHostApiCtrl.Current!.UnlockAllInfiniteTowerForTest());
        game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        // The state is read after the unlocking and one more win. The button then says that the
        // road is won and can't be pressed, so no further order can come from it.
        var fight = game.Open<InfiniteTowerPanel>().m_BattleDetailWidget.m_StartBattleButton;
        Assert.Equal(("已通关", false), (fight.Label!.Text, fight.Interactable));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_floor_is_fought_for_and_the_next_one_follows()
    {
        game.Begin();
        // The checks below go by this player, not by the one from the constructor.
        var data = game.NewPlayer();
        var api = GameHostApiCtrl.Current!;
        foreach (var welcome in (string[])["hint_main", "hint_lobby"])
            game.World.Complete(api.SetKeyValues(welcome, "1"));
        game.World.Complete(api.WinInfiniteFloor());
        // With a login the order isn't merely noted but carried out, so this test has no need of
        // End.
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(1);

        var panel = game.Open<InfiniteTowerPanel>();
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        Assert.True(game.Within(30, () => BattleView.I is { } screen && screen.IsBattling()), "The battle didn't begin");
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        BattleView.I!.SetTimeScale(4, true);
        // WinTeamId is below zero until a team has won.
        Assert.True(game.Within(60, () => BattleView.I!.WinTeamId >= 0), "Nobody won");
        // Whoever closes the game now has won all the same.
        game.Until(() => data.InfiniteFloorIndex == 3);
        game.LeaveBattle();
        game.Until(game.IsOpen<ShowBonusPanel>);
        // The index was 3 before the battle was left, and leaving must not count the win again.
        Assert.Equal(3, data.InfiniteFloorIndex);
        game.Wait(0.3f);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        Assert.Equal(["start 2", "order", "won 2", "guide"], events);
        Assert.Equal("青岚山道    3", panel.m_BattleDetailWidget.m_TitleText.Text);
        Assert.True(panel.m_BattleDetailWidget.m_StartBattleButton.Interactable);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
        GameEventManager.Instance.Send(ClientEventID.Logout);
        // Nothing is on its way any more when the next test begins.
        game.Until(() => UIManager.Instance.GetWindow<LoginPanel>()?.m_ServerButton.Label!.Text.Length > 0);
    }

    [Fact]
    public void One_place_of_the_road_is_chosen()
    {
        for (var floor = 1; floor < 4; floor++)
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        var panel = game.Open<InfiniteTowerPanel>();
        var places = panel.m_BattleRoot.Owner.AllBelow<InfiniteTowerFloorItem>();
        // Indexes count from zero, so a tap on 4 shows floor 5. The second tap on 4 must not
        // switch it off. The last tap leaves floor 3 chosen; of the passed floors 1 to 3, just the
        // first two then show their mark, and floor 4 isn't passed yet.
        foreach (var tapped in (int[])[4, 4, 2])
        {
            game.Tap(places[tapped].Button);
            // Assert.Single fails for two matches as well as for none, and returns the index that
            // matched.
            Assert.Equal(tapped, Assert.Single(Enumerable.Range(0, places.Count), place => places[place].Button.IsOn));
            Assert.Equal($"青岚山道    {tapped + 1}", panel.m_BattleDetailWidget.m_TitleText.Text);
        }
        // A passed floor shows its number only while it is chosen.
        Assert.Equal([true, true, false, false], places.Take(4).Select(place => place.Finish.Active));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Money_gathers_by_the_hour_and_is_collected()
    {
        var panel = game.Open<InfiniteTowerPanel>();
        game.Tap(panel.m_GatherButton);
        // A new player has gathered nothing yet. The pool of 720 is twelve hours at 60 an hour.
        Assert.Equal("当前没有可收集的金钱", game.LastToast);
        Assert.StartsWith("金钱池：0/720\r\n每小时金钱：60/小时", panel.m_GoldPerHourTxt.Text);
        Assert.Equal("0%", panel.m_SliderText.Text);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void Dungeons_stand_in_groups_and_cost_tickets()
    {
        var panel = game.Open<InfiniteTowerPanel>();
        game.Tap(panel.m_FarmButton);
        Assert.Equal("请先通关主线1-7，解锁第一个装备副本。", game.Question);
        game.Answer(confirm: true);

        // Nineteen wins go well past floor 7, so the same button now leads to the dungeons instead
        // of a refusal.
        for (var floor = 1; floor < 20; floor++)
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        game.Tap(panel.m_FarmButton);
        Assert.Equal(["旧钱庄", "弈台残局", "雾林猎场", "切磋", "藏书楼"], panel.m_AreaRoot.Owner.AllBelow<Toggle>().Select(tab => tab.Label!.Text));
        // Nothing has been tapped in the list yet, so the last dungeon must have been chosen by
        // the panel.
        var last = panel.m_BattleRoot.Owner.AllBelow<InfiniteTowerFloorItem>()[^1];
        Assert.True(last.Button.IsOn);
        Assert.EndsWith("·" + last.Text.Text, panel.m_BattleDetailWidget.m_TitleText.Text);

        var tickets = player.ChallengeTicket;
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        End(isWin: true);
        game.Until(game.IsOpen<ShowBonusPanel>);
        // Which price is asked doesn't matter here, but there has to be one.
        Assert.True(player.ChallengeTicket < tickets);
        Assert.True(panel.m_BattleDetailWidget.Cover.Active);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void Dungeons_that_nobody_opened_or_can_pay_are_not_fought_for()
    {
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_farm", "1"));
        // Taking away as many tickets as there are leaves none. Both reasons to refuse now hold,
        // and the locked road is the one to be told first.
        game.World.Complete(GameHostApiCtrl.Current!.AddChallengeTicket(-player.ChallengeTicket));
        var panel = game.Open<FarmListPanel>();
        panel.ShowFarmsByType(FarmType.Equip, "");
        game.Tap(panel.m_ChallengeButton);
        Assert.Equal("请先通关主线1-7", game.LastToast);
        Assert.Null(order);

        // The seventh win opens the dungeon, so that the same button now fails for want of tickets
        // alone.
        for (var floor = 1; floor <= 7; floor++)
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        game.Tap(panel.m_ChallengeButton);
        Assert.Equal("挑战券不足", game.Question);
        game.Answer(confirm: true);
        Assert.Null(order);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(11)]
    public void A_lost_floor_stays_where_it_is_and_a_friend_knows_why(int floor)
    {
        // For floor 1 the loop doesn't run at all; for floor 11 it wins ten.
        for (var won = 1; won < floor; won++)
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        var panel = game.Open<InfiniteTowerPanel>();
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        End(isWin: false);
        // The host may have taken its time.
        game.Until(() => game.Question is not null);
        game.Wait(0.3f);
        Assert.Equal("挑战失败", game.Question);
        Assert.Equal($"lost {floor}", events[^1]);
        // A loss must not move the player: after ten wins and a defeat he still stands at 11.
        Assert.Equal(floor, player.CurrentInfiniteTowerFloorId);
        game.Answer(confirm: true);
        game.Until(game.IsOpen<SimpleDialogUI>);
    }

    [Fact]
    public void A_map_that_was_laid_out_by_hand_follows_the_player()
    {
        // Builds one place of the map. Its button sits on the item's own object, while the label
        // and the three images get a child object each, so that every image can be shown or hidden
        // apart from the others.
        InfiniteTowerBattleItem Item(string id)
        {
            var item = new SceneObject(id).Add<InfiniteTowerBattleItem>();
            (item.m_FloorId, item.m_Button, item.m_NameText) = (id, item.Owner.Add<Button>(), Part<Label>());
            (item.m_CurImage, item.m_AlreadyImage, item.m_HasUnlock) = (Part<Image>(), Part<Image>(), Part<Image>());
            return item;

            T Part<T>() where T : Component, new() => new SceneObject(typeof(T).Name, item.Transform).Add<T>();
        }
        var field = new SceneObject("map").Add<InfiniteTowerField>();
        (field.m_AreaId, field.m_BattleItems, field.m_BossBattleItems) = ("1", [Item("1"), Item("2"), Item("3"), Item("4")], [Item("qianzhuang_1")]);
        // Each pass looks first and wins afterwards. With floor at 2 one win is behind the player:
        // the item at index 1 is the current one, and one item is marked as passed. The boss stays
        // hidden in all three passes, and the win that ends the third one unlocks it.
        for (var floor = 1; floor < 4; floor++)
        {
            field.Bind(InfiniteAreaBean.Get("1")!);
            Assert.Equal(floor, 1 + field.m_BattleItems.FindIndex(item => item.m_CurImage.IsActive));
            Assert.Equal(floor - 1, field.m_BattleItems.Count(item => item.m_AlreadyImage.IsActive));
            Assert.False(field.m_BossBattleItems[0].IsActive);
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        }
        // The area is still bound from the last pass, so Refresh alone has to show the third win.
        field.Refresh();
        Assert.True(field.m_BossBattleItems[0].m_HasUnlock.IsActive);

        // Index 3 is floor 4, where the player stands after three wins.
        field.m_BattleItems[3].m_Button.Click();
        game.Wait(0.3f);
        game.Tap(game.Window<InfiniteBattleDetailPanel>().m_StartBattleButton);
        Assert.Equal("4", order!.BattleKey);
        Assert.False(game.IsOpen<InfiniteBattleDetailPanel>());
        field.Owner.Destroy();
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    private void End(bool isWin)
    {
        // Needs an order, so the start button must have been tapped before. The callbacks are
        // posted to the game's main thread, Decided ahead of FinishCallback, and the wait gives
        // the game time to act on both.
        game.World.MainThread.Post(() =>
        {
            order!.Decided!(isWin, new());
            order.FinishCallback!(isWin, new());
        });
        game.Wait(0.3f);
    }

    private void Started(string id) => events.Add($"start {id}");

    private void Ordered(BattleWarp battle)
    {
        events.Add("order");
        order = battle;
    }

    private void Finished(string id, bool isWin, ClientTeamInfo team, List<BonusDTO> rewards) => events.Add($"{(isWin ? "won" : "lost")} {id}");

    private void Guide() => events.Add("guide");
}

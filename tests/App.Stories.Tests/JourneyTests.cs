/*
 * Plays roguelike journeys from the record panel to their result, with kills, logouts, lost
 * battles and closed windows on the way. Prepare makes a player who may start the record; Begin
 * and SetOutFromLobby replace the drawn events of round 1 by a single known one, without and with
 * a real login. GoOn does the next step on the screen and is called again and again from within
 * waits until the wanted state is reached. Ordered keeps a battle order, which Fight settles by a
 * computed battle; after a real login the game fights it itself. Tests that logged in finish with
 * Leave, so that the shared game is back at the title.
 */
using System.Runtime.CompilerServices;
using Engine;
using K7.BattleGUI;
using K7.BattleSystem;
using K7.BattleSystem.Utility;
using K7.ServerAPI;
using K7Engine.Runtime.Event;
using KXFrameWork.ConfigTable;
using KXProtoBuf;
using RV58.Bean;
using RV58.Roguelike;
using RV58.Server.Shared;
using Scripts.GUI.Logic;

namespace App.Stories.Tests;

/// <summary>Journeys by clicks, from their record to what they bring.</summary>
[Collection(WholeGame.Tests)]
public sealed class JourneyTests : IDisposable
{
    /// <summary>
    /// Other keys are made from this one: the item for its achievement points, the achievement with
    /// _3 at its end, and the mark that begins with after_.
    /// </summary>
    private const string Record = "yuchi";

    private readonly WholeGame game;
    /// <summary>
    /// Set when a battle is ordered and cleared by Fight, so a value here means a fight that nobody
    /// has settled yet.
    /// </summary>
    private BattleWarp? order;
    /// <summary>
    /// Also the seed of the next computed battle, which makes the fights of a test differ from each
    /// other and yet repeat on each run.
    /// </summary>
    private int fights;

    public JourneyTests(WholeGame game)
    {
        this.game = game;
        GameEventManager.Instance.AddEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
    }

    /// <summary>
    /// Looked up anew at each use, so that no test holds on to the run from before a kill.
    /// </summary>
    private static FakeRoguelikeRuntimeData Run => RoguelikeLogic.Instance._roguelikeRuntimeData;

    public void Dispose() => GameEventManager.Instance.RemoveEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);

    [Fact]
    public void A_journey_is_won_although_the_game_is_killed_in_each_round()
    {
        var player = Prepare();
        var records = game.Open<RecordMainPanel>();
        Assert.Equal("开始游戏", records.m_PlayButton.Label!.Text);
        // Each of the two slots opens a choice of cards, and the first one offered is taken.
        foreach (var slot in (RecordCardUI[])[records.m_CustomeCard1, records.m_CustomeCard2])
        {
            game.Tap(slot);
            game.Tap(records.m_SelectCardContent.Children[0].Owner.Get<Button>()!);
        }
        // Prepare gave 6 points and 4 are left afterwards, so this enhancement costs 2.
        game.Tap(records.m_EnhancementContent.Children[2].Owner.Get<Button>()!);
        Assert.Equal("剩余强化点数：4", records.m_EnhancementPoint.Text);
        game.Tap(records.m_PlayButton);
        Assert.Equal((1, 1, 2), (Run.Round, Run.RoleCards.Count, Run.SkillCards.Count));
        Assert.True(Run.CurHealth > Run.MaxHealth);

        var last = ConfigTable.Get<RecordBean>(Record)!.roundInfos!.Length;
        for (var round = 1; round <= last; round++)
        {
            Assert.Equal(round, Run.Round);
            game.Until(() => !game.IsOpen<ConnectingPanel>());
            // Taken once the host has answered, and before the round's event is touched. This is
            // the state that a kill has to lead back to.
            var before = KXJsonFacade.ToJson(Run);
            // In the middle of something, whatever it is.
            ChooseEvent();
            if (game.IsOpen<SimpleDialogUI>())
                GoOn();
            // The player from before the kill is replaced by the one that was loaded again; the
            // checks at the end go by the new one.
            player = game.KillAndReturn();
            records = game.Open<RecordMainPanel>();
            Assert.Equal("继续游戏", records.m_PlayButton.Label!.Text);
            game.Tap(records.m_PlayButton);
            // An event that was begun but not finished must leave no trace: the run is the same
            // text as before the choice.
            Assert.Equal(before, KXJsonFacade.ToJson(Run));

            // The best of health, so that it is known how it ends.
            Run.CurHealth = Run.MaxHealth;
            ChooseEvent();
            // GoOn acts once at each look, then the state is checked. Before the last round it
            // also takes new events on the map and a closed choice, or the next pass would tap too
            // early. After the last round no events are to be expected, and a higher round number
            // is enough.
            Assert.True(game.Within(300, () => GoOn() && Run.Round > round && (round == last || game.World.Scenes.All<RoguelikeEventItemUI>().Count > 0 && !game.IsOpen<RoguelikeSelectPanel>())),
                $"The journey stands still: {KXJsonFacade.ToJson(Run)}");
        }
        // What lies on the map is drawn, but the great rounds are fights.
        Assert.True(fights > 1);
        // The journey counts as over when the player has no current record any more and his reward
        // is shown.
        game.Until(() => player.RoguelikeData.CurrentRecordKey == "" && game.IsOpen<ShowBonusPanel>());
        Assert.True(player.RoguelikeData.Achievement.ContainsKey(Record + "_3"));
        game.Wait(0.3f);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        Assert.Equal("成功通关", game.Window<RoguelikeResultPanel>().m_TitleText.Text);
        game.Tap(game.Window<RoguelikeResultPanel>().m_CoverButton);
        Assert.False(game.IsOpen<RoguelikeMainPanel>());
        // With no journey under way, the button offers a new one instead of going on.
        Assert.Equal("开始游戏", records.m_PlayButton.Label.Text);
        // Somebody has waited to hear of it.
        game.Until(() => GoOn() && player.GetMark("after_" + Record) is not null);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void A_fight_stays_won_when_the_game_is_closed_before_its_reward()
    {
        Prepare();
        Begin("yelang");
        game.Until(() => order is not null);
        // Decided is called but FinishCallback isn't, as if the game were closed between the
        // victory and the way back to the map.
        Fight(order!, isSeen: false);
        var (health, score) = (Run.CurHealth, Run.GameScore);

        game.KillAndReturn();
        game.Tap(game.Open<RecordMainPanel>().m_PlayButton);
        // Health and score are those from after the fight, while the round is still 1 because the
        // reward hasn't been taken.
        Assert.Equal((health, score, 1), (Run.CurHealth, Run.GameScore, Run.Round));
        // With mayFight off GoOn would leave a second order lying, and the next check would find
        // it.
        game.Until(() => GoOn(mayFight: false) && Run.Round == 2);
        Assert.Null(order);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void What_nobody_can_pay_takes_no_round()
    {
        Prepare();
        Begin("shanshen");
        // Set after the event has begun, so that both answers with a price are still offered but
        // can't be paid.
        Run.CurMoney = 0;
        foreach (var answer in (string[])["出五十，补上那半边", "借宿一夜"])
        {
            // GoOn returns true, so its negation adds nothing to the condition. It is there to
            // take a step, and just when the answer isn't shown yet.
            game.Until(() => Answers().Any(button => button.Label!.Text == answer) || !GoOn());
            game.Tap(Answers().First(button => button.Label!.Text == answer));
            Assert.Equal(1, Run.Round);
        }
        // Now GoOn takes the last answer, and the round that the two refusals didn't use up is
        // over.
        game.Until(() => GoOn() && Run.Round == 2);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void What_a_story_brings_is_seen_beside_it()
    {
        Prepare();
        Begin("jiuqi");
        game.Until(() => Answers().Any() || !GoOn());
        game.Tap(Answers().First(static button => button.Label!.Text == "带一坛上路去卖"));
        // The money arrives while the story is still being told: the round is 1, yet the panel
        // already shows the 60.
        game.Until(() => Run.CurMoney == 60);
        Assert.Equal((1, "60"), (Run.Round, game.Window<RoguelikeMainPanel>().m_MoneyText.Text));
    }

    [Fact]
    public void Who_closes_the_game_in_a_shop_finds_the_same_goods()
    {
        Prepare();
        Begin("huolang");
        // The labels are compared in their order, so the goods must be the same and stand in the
        // same places.
        var goods = Goods();
        game.KillAndReturn();
        game.Tap(game.Open<RecordMainPanel>().m_PlayButton);
        // The map has no other event than the shop, so this opens it again.
        ChooseEvent();
        Assert.Equal(goods, Goods());

        List<string> Goods()
        {
            game.Until(game.IsOpen<RoguelikeShopPanel>);
            return [.. game.Window<RoguelikeShopPanel>().m_GoodsContent.Owner.AllBelow<Label>().Select(label => label.Text)];
        }
    }

    [Theory]
    [InlineData("yelang", false)]
    [InlineData("heifan_qi", true)]
    [InlineData("heifan_qi", false)]
    public void After_a_battle_the_journey_goes_on_or_is_over(string placed, bool isWon)
    {
        var map = SetOutFromLobby(placed);
        var player = GameHostApiCtrl.Current!.Root!;
        RoguelikeLogic.Instance.AddRoleCard("mo_zhezhiPVE", 20);
        ChooseEvent();
        // Another click changes nothing.
        map.OnEventClick(Run.MapEvents[0]);

        // With mayFight off GoOn just answers what is asked, and the ordered battle is fought on
        // the screen instead of being computed.
        Assert.True(game.Within(60, () => GoOn(mayFight: false) && BattleView.I?.IsBattling() == true && !game.IsOpen<LoadingPanelUI>() && !game.IsOpen<ConnectingPanel>()), $"No battle began: {string.Join("\n", game.Errors)}");
        var screen = BattleView.I!;
        if (isWon)
        {
            // The battle plays itself at a higher speed, so that it ends within the 120 seconds
            // allowed below.
            BattleController.I!.m_AutoBattleToggle.IsOn = true;
            screen.SetTimeScale(4, true);
        }
        else
        {
            Run.GameScore = 5;
            game.Tap(BattleController.I!.m_GiveUpButton);
            game.Answer(confirm: true);
        }
        Assert.True(game.Within(120, () => screen.WinTeamId >= 0), "Nobody won");
        // Team 0 is the player's.
        Assert.Equal(isWon, screen.WinTeamId == 0);
        game.LeaveBattle();
        if (isWon)
        {
            // Whoever holds the way leaves something behind.
            game.Until(() => game.IsOpen<RoguelikeSelectPanel>() || game.IsOpen<SimpleDialogUI>() && !GoOn());
            Assert.Equal((5, 1), (Run.GameScore, Run.Treasures.Count));
            game.Wait(0.5f);
            game.Tap(game.Window<RoguelikeSelectPanel>().m_BonusContent.Children[0].Owner.Get<Button>()!);
            game.Until(() => Run.Round == 2 && !game.IsOpen<ConnectingPanel>());
            Assert.Equal("当前回合:2", map.m_CurrentRoundText.Text);
            // Closing the map doesn't end the journey, so the button below offers to go on with
            // it.
            game.Tap(map.m_CloseButton);
        }
        else
        {
            // A defeat ends the whole journey: the current record is cleared and the result is
            // shown.
            game.Until(() => player.RoguelikeData.CurrentRecordKey == "" && game.IsOpen<RoguelikeResultPanel>() && !game.IsOpen<ConnectingPanel>());
            // What he has earned lies over it.
            game.Wait(0.3f);
            game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
            Assert.False(game.IsOpen<ShowBonusPanel>());
            Assert.Equal("可惜尚未通关，大侠再接再厉", game.Window<RoguelikeResultPanel>().m_TitleText.Text);
            game.Tap(game.Window<RoguelikeResultPanel>().m_CoverButton);
        }
        game.Until(() => !game.IsOpen<RoguelikeMainPanel>() && !game.IsOpen<ConnectingPanel>());
        Assert.Equal(isWon ? "继续游戏" : "开始游戏", game.Window<RecordMainPanel>().m_PlayButton.Label!.Text);
        Leave();
    }

    [Fact]
    public void A_film_is_shown_on_a_stage_of_its_own_and_the_map_comes_back()
    {
        var map = SetOutFromLobby("yewu");
        // Kept to prove at the end that the stage is gone again and the active scene is the one
        // from before.
        var (scene, open) = (game.World.Scenes.Active, game.World.Scenes.Open.Count);
        map.OnEventClick(Run.MapEvents[0]);
        game.Until(game.IsOpen<UI.DialogPanelUI>);
        Assert.False(map.Owner.Active);
        game.Until(() =>
        {
            // A film can have several talks, so whichever is open is cut short at each look until
            // the round is over.
            if (UIManager.Instance.GetWindow<UI.DialogPanelUI>() is { } talk)
                talk.ForceFinishDialog();
            return Run.Round == 2;
        }, mostSeconds: 600);
        game.Until(() => !game.IsOpen<ConnectingPanel>());
        Assert.True(map.Owner.Active);
        Assert.Equal((scene, open), (game.World.Scenes.Active, game.World.Scenes.Open.Count));
        game.Tap(map.m_CloseButton);
        Leave();
    }

    [Fact]
    public void Who_logs_out_in_the_middle_of_a_film_sees_the_title_and_nothing_else()
    {
        var map = SetOutFromLobby("yewu");
        map.OnEventClick(Run.MapEvents[0]);
        game.Until(game.IsOpen<UI.DialogPanelUI>);
        Leave();
        // Time for steps of the film that were still on their way to open something over the
        // title.
        game.Wait(5);
        // Windows that exist but are hidden don't count; the title must be the one that is seen.
        Assert.Equal([nameof(LoginPanel)], UIManager.Instance.GetAllWindowList().Where(open => open.Owner.ActiveInHierarchy).Select(open => open.GetType().Name));
    }

    [Fact]
    public void Who_logs_out_in_the_middle_of_an_event_leaves_the_next_journey_to_itself()
    {
        SetOutFromLobby("jiuqi").OnEventClick(Run.MapEvents[0]);
        game.Until(() => Answers().Any() || !GoOn());
        // Makes sure that the logout really falls into a running event, as otherwise the check
        // below would prove nothing.
        Assert.True(RoguelikeLogic.Instance.IsTelling);
        Leave();
        SetOutFromLobby("jiuqi");
        // If the flag outlived the logout, the new journey would seem to be telling a story that
        // nobody has begun.
        Assert.False(RoguelikeLogic.Instance.IsTelling);
        Leave();
    }

    [Fact]
    public void A_journey_that_waits_keeps_no_window_in_memory()
    {
        Prepare();
        // The strong references stay behind in Visit; what comes back lets go of the windows, so
        // they can be collected unless the game still holds them.
        var windows = Visit();
        game.Wait(1);
        game.World.Assets.Release(recent: true);
        Assert.All(windows, static window => Assert.False(window.IsAlive));

        // What a method has touched may count as used until it ends.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference[] Visit()
        {
            var records = game.Open<RecordMainPanel>();
            game.Tap(records.m_PlayButton);
            var map = game.Window<RoguelikeMainPanel>();
            game.Tap(map.m_CloseButton);
            game.Until(() => !game.IsOpen<RoguelikeMainPanel>() && !game.IsOpen<ConnectingPanel>());
            records.Close();
            return [new(records), new(map)];
        }
    }

    /// <summary>
    /// Empty when no dialog is open. Buttons that the present question doesn't use are inactive and
    /// left out.
    /// </summary>
    private static IEnumerable<Button> Answers() => UIManager.Instance.GetWindow<SimpleDialogUI>()?.m_SelectButtons.Where(static button => button.Owner.Active) ?? [];

    private void Ordered(BattleWarp battle) => order = battle;

    /// <summary>Somebody who has come far enough.</summary>
    private GameData Prepare()
    {
        var player = game.NewPlayer();
        var api = GameHostApiCtrl.Current!;
        game.World.Complete(api.SetKeyValues("hint_xingxia", "1"));
        game.World.Complete(api.UnlockAllInfiniteTowerForTest());
        game.World.Complete(api.UnlockRecord(Record));
        // These points pay for enhancements before a journey starts.
        game.World.Complete(api.AddItemForTest(Record + "成就点", 6));
        return player;
    }

    /// <summary>A journey whose first round has this event and no other. The player chooses it.</summary>
    private void Begin(string firstEvent)
    {
        game.Tap(game.Open<RecordMainPanel>().m_PlayButton);
        // Has to come after the start, which draws events of its own that would take the place of
        // this one.
        Run.MapEvents = [new(firstEvent, 5, 1, 3, 0)];
        // Completed before the event is chosen; a test that kills the game afterwards finds the
        // same event again.
        game.World.Complete(RoguelikeLogic.Instance.PauseGame());
        game.Window<RoguelikeMainPanel>().OnEventClick(Run.MapEvents[0]);
    }

    /// <summary>The first round has this event and no other.</summary>
    private RoguelikeMainPanel SetOutFromLobby(string firstEvent)
    {
        game.Begin();
        Prepare();
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_lobby", "1"));
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(1);
        game.Tap(game.Window<MainPanel>().m_RecordButton);
        game.Tap(game.Window<RecordMainPanel>().m_PlayButton);
        // The map was opened with the drawn events, so after the exchange it needs a Refresh to
        // show the one that is left. Choosing it is up to the caller.
        Run.MapEvents = [new(firstEvent, 5, 1, 3, 0)];
        var map = game.Window<RoguelikeMainPanel>();
        map.Refresh();
        return map;
    }

    private void Leave()
    {
        // Checked before the logout, so that errors of the way out aren't blamed on the test.
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
        GameEventManager.Instance.Send(ClientEventID.Logout);
        // The text on the server button shows that the title is ready, and the next test can begin
        // from it.
        game.Until(() => UIManager.Instance.GetWindow<LoginPanel>()?.m_ServerButton.Label!.Text.Length > 0);
    }

    /// <summary>Any but the film, which has a test of its own. Seldom there is nothing else, and then the round is drawn again.</summary>
    private void ChooseEvent()
    {
        RoguelikeEventItemUI? placed;
        // Find gives null when nothing else lies on the map. The events are then drawn again, the
        // map is refreshed and given a moment, and the search starts over.
        while ((placed = game.World.Scenes.All<RoguelikeEventItemUI>().Find(static placed => placed.m_Name.Text != "雾中戏台")) is null)
        {
            RoguelikeLogic.Instance.RefreshEvents();
            game.Window<RoguelikeMainPanel>().Refresh();
            game.Wait(0.1f);
        }
        game.Tap(placed);
    }

    /// <summary>Does what is next, like somebody who wants to see the end.</summary>
    private bool GoOn(bool mayFight = true)
    {
        // The last answer costs no money.
        if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
            game.World.Tap(dialog.m_SelectButtons.LastOrDefault(answer => answer.Owner.Active) ?? (Component)dialog.m_BlackBg);
        else if (UIManager.Instance.GetWindow<RoguelikeSelectPanel>() is { } choice && choice.m_BonusContent.Children.Count > 0)
            game.Tap(choice.m_BonusContent.Children[0].Owner.Get<Button>()!);
        else if (UIManager.Instance.GetWindow<RoguelikeShopPanel>() is { } shop)
            game.Tap(shop.m_CloseBtn);
        else if (mayFight && order is { } battle)
            Fight(battle);
        // True in every case, so that a wait can say GoOn() && Run.Round == 2 and take one step
        // per look. What lies on top goes first: a dialog, then a choice of rewards, then a shop,
        // and a waiting battle after all of them. A dialog without active answers is tapped on its
        // background.
        return true;
    }

    /// <param name="isSeen">The player leaves the battle, and is back on the map.</param>
    private void Fight(BattleWarp battle, bool isSeen = true)
    {
        (order, battle.Player!.IsAI) = (null, true);
        // The order was cleared above, before any callback runs, so an order that follows from
        // this fight is kept. Counting before the battle gives the first one the seed 1.
        fights++;
        // Whoever takes what comes first isn't strong enough by himself.
        foreach (var role in battle.Player.Roles)
            role.ValueDict["dps"] *= 8;
        var field = DirectProtoBufTools.Deserialize<List<K7.CellInfo>>(Solo<IBattleAssetSource>.One!.LoadField("Assets/BuildSource/Battle/BattleBox/BattleTest_BattleBox.bytes")!)!;
        var fight = new BattleRunner(field, battle.Player, battle.Enemy!, battle.BattleKey!, battle.Param, seed: fights);
        // Run returns the winning team, and 0 is the player's. A lost fight stops the test here,
        // before the game is told of a victory.
        Assert.Equal(0, fight.Run());
        // The game gets the figures of the computed battle, by team and by role, in the same shape
        // for both callbacks.
        var result = new BattleResultInfo
        {
            TeamInfoDic = BattleInfoUtility.GetTeamFullInfos(fight.Battle).ToDictionary(team => team.Id),
            RoleInfoDic = BattleInfoUtility.GetRoleFullInfos(fight.Battle).ToDictionary(role => role.Id),
        };
        // The callbacks belong on the game's main thread. Decided makes the victory count, and
        // FinishCallback brings the player back; without the second the fight is won but its
        // reward still to come.
        game.World.MainThread.Post(() =>
        {
            battle.Decided!(true, result);
            if (isSeen)
                battle.FinishCallback!(true, result);
        });
        game.Wait(0.3f);
    }
}

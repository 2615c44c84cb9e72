/*
 * Drives the windows of roguelike journeys in a running game and checks what they show and what
 * they do to the run. The three test classes share one game through the same xUnit collection, so
 * they never run in parallel, yet what one test leaves behind can meet the next. That is why tests
 * which need a journey first log in a new player and then start or save a run, through SetOut or
 * Begin. After that they tap, let game time pass, and compare texts, windows and run data.
 */
using Engine;
using K7.ServerAPI;
using KXFrameWork.ConfigTable;
using RV58.Bean;
using RV58.Roguelike;
using RV58.Server.Shared;

namespace App.Stories.Tests;

/// <summary>The windows of journeys, one by one.</summary>
[Collection(WholeGame.Tests)]
public sealed class JourneyWindowTests(WholeGame game)
{
    private static RoguelikeLogic Journey => RoguelikeLogic.Instance;
    /// <summary>
    /// Read from the singleton at each use, so it gives the run that is current then. A reference
    /// kept from before a journey starts could point to an older run.
    /// </summary>
    private static FakeRoguelikeRuntimeData Run => Journey._roguelikeRuntimeData;

    [Fact]
    public void The_choice_of_cards_closes_before_the_window_around_it()
    {
        game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_xingxia", "1"));
        var records = game.Open<RecordMainPanel>();
        game.Tap(records.m_CustomeCard1);
        Assert.True(records.m_SelectCardSubPanel.IsActive);
        // Escape is pressed only once, so it has to reach the inner panel alone; the pair below
        // checks that the window around it is still open.
        game.World.Tap(Key.Escape);
        game.Wait(0.3f);
        Assert.Equal((false, true), (records.m_SelectCardSubPanel.IsActive, game.IsOpen<RecordMainPanel>()));
    }

    [Fact]
    public void A_journey_is_opened_begun_and_given_up_and_there_is_one_at_a_time()
    {
        var player = game.NewPlayer();
        var api = GameHostApiCtrl.Current!;
        game.World.Complete(api.SetKeyValues("hint_xingxia", "1"));
        var records = game.Open<RecordMainPanel>();
        Assert.False(records.m_PlayButton.IsActive);
        Assert.Equal(("通关主线1-10", false), (records.m_UnlockInfo.Text, records.Tick!.Active));

        game.World.Complete(api.UnlockAllInfiniteTowerForTest());
        Show(1);
        // The key pieces are read from the player when the text is compared, so only the price of
        // 5 is fixed here.
        Assert.Equal(($"通关主线2-12 消耗钥匙碎片:5/{player.KeyPiece}", false), (records.m_UnlockInfo.Text, records.Tick.Active));
        Show(0);
        Assert.True(records.Tick.Active);
        Show(1);
        // Adding the negative balance leaves exactly zero, so the next tap must be refused. The 5
        // pieces given afterwards equal the price, which is why the purchase leaves 0.
        game.World.Complete(api.AddKeyPiece(-player.KeyPiece));
        game.Tap(records.m_PlayButton);
        Assert.Equal("钥匙碎片不足，请在弈台残局中获得。", game.LastToast);
        game.World.Complete(api.AddKeyPiece(5));
        game.Tap(records.m_PlayButton);
        // The same button first buys the record and then begins it, and its label tells which.
        // Waiting for the connecting panel as well keeps the next tap from falling while a request
        // is still under way.
        game.Until(() => records.m_PlayButton.Label!.Text == "开始游戏" && !game.IsOpen<ConnectingPanel>());
        Assert.Equal(0, player.KeyPiece);

        // Nobody has to choose: his own skills come along.
        Assert.DoesNotContain("自选武学", (string[])[records.m_CustomeCard1.m_Text.Text, records.m_CustomeCard2.m_Text.Text]);
        game.Tap(records.m_PlayButton);
        game.Until(() => player.RoguelikeData.CurrentRecordKey == "tingyu" && !game.IsOpen<ConnectingPanel>());
        // The round is set by hand, so the journey stands at round 4 without being played. Closing
        // the map afterwards does not end it: the records window then offers to delete it.
        Run.Round = 4;
        game.Tap(game.Window<RoguelikeMainPanel>().m_CloseButton);
        game.Until(() => records.m_DeleteButton.IsActive && !game.IsOpen<ConnectingPanel>());
        Assert.False(records.m_PresetCard.IsActive);

        Show(0);
        // Record 0 is chosen while the other journey still runs. Instead of beginning a second
        // one, the window goes back to the running record and says so.
        game.Tap(records.m_PlayButton);
        Assert.Equal(("听雨夜航", "其他行侠进行中,已为你自动跳转"), (records.m_RecordName.Text, game.LastToast));
        Assert.Empty(records.m_EnhancementContent.Children);
        game.Tap(records.m_DeleteButton);
        // Declining must leave the journey current. Only the confirmed answer below empties the
        // key, and then the bonus window opens.
        game.Answer(confirm: false);
        Assert.Equal("tingyu", player.RoguelikeData.CurrentRecordKey);
        game.Tap(records.m_DeleteButton);
        game.Answer(confirm: true);
        game.Until(() => game.IsOpen<ShowBonusPanel>() && !game.IsOpen<ConnectingPanel>());
        Assert.Equal(("", false), (player.RoguelikeData.CurrentRecordKey, records.m_DeleteButton.IsActive));
        Assert.StartsWith("剩余金币:18", records.m_MoneyText.Text);
        Assert.NotEqual("0", records.m_StatusBarWidget.m_StatusBarItems[1].m_Text.Text);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

        // Chooses a record by its place in the list, through its toggle and not by a tap, then
        // gives the window 0.3 seconds to follow.
        void Show(int record)
        {
            records.m_RecordContent.Children[record].Owner.Get<Toggle>()!.IsOn = true;
            game.Wait(0.3f);
        }
    }

    [Fact]
    public void The_pedlar_sells_each_thing_once_and_gives_no_credit()
    {
        SetOut();
        var isLeft = false;
        var shop = game.Open<RoguelikeShopPanel>();
        // The callback stands for leaving the shop; the flag is checked only after the close
        // button was tapped.
        shop.ShowGoods("all", () => isLeft = true);
        game.Tap(Offer(0));
        game.Tap(shop.m_BuyBtn);
        Assert.Equal(("钱不够", "钱不够"), (shop.m_MarkedText.Text, game.LastToast));
        game.Tap(shop.m_CancelBtn);
        Assert.Equal("消耗金币购买强化道具!", shop.m_MarkedText.Text);
        game.Tap(Offer(0));

        // The price is read from the offer, so the test does not depend on the configured amount.
        // Money is set to exactly that price, which shows that an equal amount is enough.
        var price = int.Parse(Offer(0).m_Price!.Text);
        Run.CurMoney = price;
        game.Tap(shop.m_BuyBtn);
        Assert.Equal(("购买成功", false), (shop.m_MarkedText.Text, shop.m_BonusDescPanel.Active));
        game.Tap(shop.m_TreasureBtn);
        Run.CurMoney = 1000;
        game.Tap(Offer(1));
        game.Tap(shop.m_BuyBtn);
        Assert.Single(Run.Treasures);
        game.Tap(shop.m_GoodsBtn);
        // Back among the goods, place 0 is the thing bought before. It stays in the list, but
        // choosing it now reports it as sold out and shows no description, although there is money
        // again.
        game.Tap(Offer(0));
        Assert.Equal(("已售罄", false), (shop.m_MarkedText.Text, shop.m_BonusDescPanel.Active));
        game.Tap(shop.m_CloseBtn);
        Assert.True(isLeft);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

        // Looks the offer up at each call, because goods and treasures fill the same content: the
        // same place means another thing after the tab has changed.
        RoguelikeOfferUI Offer(int place) => shop.m_GoodsContent.Children[place].Owner.Get<RoguelikeOfferUI>()!;
    }

    [Fact]
    public void The_bag_fills_the_team_up_to_four()
    {
        SetOut();
        // With pei_jiujin from SetOut these make five heroes for four places, so the last one,
        // shi_pan at place 4, is left out.
        foreach (var hero in (string[])["mo_zhezhiPVE", "wen_shengPVE", "qi_yePVE", "shi_panPVE"])
            Journey.AddRoleCard(hero, 3);
        Journey.AddCard("gunshiPVE", 3);
        var bag = game.Open<RoguelikeBagPanel>();
        Assert.Equal(("裴九斤", "抡坛"), (bag.m_CardName.Text, bag.m_AttackName.Text));
        // The team is full, so this tap changes nothing and the button still offers to put him in.
        // Once Card(1), mo_zhezhi, is taken out, the same tap succeeds and shi_pan joins at the
        // end.
        game.Tap(Card(4));
        Assert.Equal("上阵", Card(4).Label!.Text);
        game.Tap(Card(1));
        game.Tap(Card(4));
        Assert.Equal(["pei_jiujinPVE", "wen_shengPVE", "qi_yePVE", "shi_panPVE"], Run.CurRoleCards);
        // This taps the card itself, not its status button, so it shows the hero's values without
        // changing the team.
        game.Tap(bag.m_CardContent.Children[4].Owner.Get<Button>()!);
        Assert.StartsWith("生命值：6965 + 0\n", bag.m_RoleInfo.Text);
        game.Tap(bag.m_SkillToggle);
        Assert.Equal(("滚石", ""), (bag.m_CardName.Text, bag.m_RoleInfo.Text));
        game.Tap(bag.m_CloseBtn);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

        Button Card(int place) => bag.m_CardContent.Children[place].Owner.Get<RoguelikeBagCardUI>()!.m_StatusBtn;
    }

    [Fact]
    public void Spoils_are_taken_and_none_are_no_reason_to_wait()
    {
        SetOut();
        var taken = 0;
        var spoils = game.Open<SelectBonusPanel>();
        spoils.Show(3, "common", () => taken++);
        // Three spoils are asked for but four entries appear. Taking the last, at index 3, leaves
        // 26 coins and calls the callback once.
        Assert.Equal(4, spoils.m_BonusContent.Children.Count);
        game.Tap(spoils.m_BonusContent.Children[3].Owner.Get<RoguelikeOfferUI>()!.m_Button);
        Assert.Equal((1, 26), (taken, Run.CurMoney));
        // No offer carries this tag, so the callback must run without a tap and the window must
        // not stay open. Otherwise the journey would wait for a choice nobody can make.
        game.Open<SelectBonusPanel>().Show(3, "nobody has this", () => taken++);
        Assert.Equal((2, false), (taken, game.IsOpen<SelectBonusPanel>()));
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void Who_leaves_the_game_before_he_has_chosen_finds_the_event_as_it_was()
    {
        SetOut();
        var map = game.Open<RoguelikeMainPanel>();
        // The map is opened directly and not from the records window, so it is given its record by
        // hand before it is shown.
        map._Record = KXFrameWork.ConfigTable.ConfigTable.Get<RV58.Bean.RecordBean>("yuchi")!;
        map.Show();
        Run.MapEvents = [new("huolang", 5, 1, 3, 0)];
        map.OnEventClick(Run.MapEvents[0]);
        game.Until(game.IsOpen<RoguelikeShopPanel>);
        // Takes the shop away without its own close button, the way that reports leaving in the
        // pedlar's test. The round must therefore still be 1.
        UIManager.Instance.CloseAllWindows();
        game.Wait(0.3f);
        Assert.Equal(1, Run.Round);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void Journeys_may_have_a_scene_of_their_own()
    {
        game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_xingxia", "1"));
        var place = new SceneObject("journeys");
        var manager = place.Add<RoguelikeManager>();
        (manager.m_PanelParent, manager.mRecordMainPanel) = (place.Transform, World.Current.Assets.Get<RecordMainPanel>(UIManager.TemplateOf(nameof(RecordMainPanel)))!);
        game.Wait(0.1f);
        Assert.Equal("玉尺之章", place.GetBelow<RecordMainPanel>()!.m_RecordName.Text);
        // The game is shared with other tests, so the scene object and the window below it are
        // removed here.
        place.Destroy();
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    /// <summary>
    /// Begins the journey "yuchi" with one hero and no skills. Both unlocks are completed before
    /// the start. The start itself is not awaited, so the method waits until the player's data
    /// names the record and the connecting panel is gone.
    /// </summary>
    private void SetOut()
    {
        var player = game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.UnlockAllInfiniteTowerForTest());
        game.World.Complete(GameHostApiCtrl.Current!.UnlockRecord("yuchi"));
        Journey.Start("yuchi", [KeyValuePair.Create("pei_jiujin", 8)], []);
        game.Until(() => player.RoguelikeData.CurrentRecordKey == "yuchi" && !game.IsOpen<ConnectingPanel>());
    }
}

/// <summary>
/// Gives the deck panel a run built by hand, with no journey started. The panel works on that very
/// object, so the test reads the changed team from it.
/// </summary>
[Collection(WholeGame.Tests)]
public sealed class RoguelikeDeckPanelTests(WholeGame game)
{
    [Fact]
    public void The_formation_of_a_journey_is_changed_in_the_journey()
    {
        game.NewPlayer();
        var run = new FakeRoguelikeRuntimeData
        {
            RoleCards = new() { ["shi_pan"] = 2, ["wen_sheng"] = 5, ["yan_zhu"] = 1, ["pei_jiujin"] = 3, ["qi_ye"] = 7, ["mo_zhezhi"] = 4 },
            CurRoleCards = ["shi_pan", "wen_sheng", "yan_zhu", "pei_jiujin"],
        };
        var panel = game.Open<RoguelikeDeckPanel>();
        panel.ShowTeam(run);
        game.Wait(0.5f);
        // Only heroes outside the team are listed, here with the higher level first: qi_ye at 7,
        // then mo_zhezhi at 4.
        Assert.Equal(["7", "4"], Rows(panel).Select(row => row.m_LevelText.Text));

        game.Tap(Rows(panel)[0].m_UpButton);
        // With four in the team, the tap alone adds nobody; a card of the team has to be confirmed
        // first. In the end shi_pan is out, the others have moved up, and qi_ye stands last.
        Assert.Equal(4, run.CurRoleCards.Count);
        game.Tap(panel.m_RoleCardList[0].m_ConfirmButton);
        game.Wait(0.5f);
        game.Tap(Rows(panel)[1].m_UpButton);
        Assert.Equal(["wen_sheng", "yan_zhu", "pei_jiujin", "qi_ye"], run.CurRoleCards);
        Assert.Equal("7", panel.m_RoleCardList[3].m_Level.Text);
        Assert.Empty(game.Errors);
    }

    private static List<DeckCardItemUI> Rows(RoguelikeDeckPanel panel) => panel.m_RoleListRoot.Owner.AllBelow<DeckCardItemUI>();
}

/// <summary>Heroes and skills of a journey that was begun.</summary>
[Collection(WholeGame.Tests)]
public sealed class RoguelikeRolePanelTests(WholeGame game)
{
    [Fact]
    public void Cards_are_those_of_the_journey_at_its_levels()
    {
        Begin(new() { RoleCards = { ["shi_pan"] = 7, ["mo_zhezhi"] = 9 }, CurRoleCards = ["shi_pan"], SkillCards = { ["tongchou"] = 4 } });
        var panel = game.Open<RoguelikeRolePanel>();
        panel.ShowRoleInfo("mo_zhezhi");
        game.Wait(0.5f);
        Assert.Equal(("莫折枝", "等级:9"), (panel.m_NameText.Text, panel.m_PropertySubPanel.m_LevelText.Text));
        // The hero in the team comes first although his level is lower, and only his card carries
        // the mark of the deck.
        Assert.Equal([(7, true), (9, false)], panel.m_RoleListParent.Owner.AllBelow<CardItemUINew>().Select(card => (int.Parse(card.m_Text.Text), card.m_OnDeckObj.Active)));

        game.Tap(panel.m_SkillToggle);
        Assert.Equal(("同仇令", "等级 4/30"), (panel.m_SkillSubPanel.m_NameText.Text, panel.m_SkillSubPanel.m_LevelText.Text));
        Assert.False(panel.m_PropertySubPanel.IsActive);
    }

    [Fact]
    public void Without_skills_the_heroes_stay()
    {
        Begin(new() { RoleCards = { ["shi_pan"] = 7 } });
        // What was changed since the journey was saved counts, too.
        game.Open<RoguelikeDeckPanel>().ShowTeam(new() { RoleCards = { ["shi_pan"] = 8 } });
        UITools.ShowRoguelikeRoleInfo("shi_pan");
        game.Wait(0.5f);
        var panel = game.Window<RoguelikeRolePanel>();
        // The save holds level 7 and the run given to the deck panel holds 8, so 8 shows that the
        // newer run is used.
        Assert.Equal("等级:8", panel.m_PropertySubPanel.m_LevelText.Text);
        game.Tap(panel.m_SkillToggle);
        Assert.Equal("暂无功法", game.LastToast);
        Assert.True(panel.m_RoleToggle.IsOn && panel.m_PropertySubPanel.IsActive);
    }

    /// <summary>
    /// A gift counts either as a share of the hero's life or as a plain number. A rate of 0.25 is
    /// shown as 25, while the last line shows a total, so 0.2 gives 120 and not 20.
    /// </summary>
    [Theory]
    [InlineData("hp_p#0.1", "生命", 0.1, 0)]
    [InlineData("criticalp_p#0.2", "暴击概率", 0, 20)]
    [InlineData("criticald_p#0.5", "暴击伤害", 0, 50)]
    [InlineData("shield_p#0.25", "护盾增益增加", 0, 25)]
    [InlineData("魂值转化效率#0.2", "魂值转化效率", 0, 120)]
    public void The_journeys_gifts_stand_beside_the_values(string gift, string line, double share, double number)
    {
        var player = game.NewPlayer();
        var hero = FinalHeroInstanceFactory.GenerateRogueLikeHero("shi_pan", 5, null);
        // One of the two parts is zero in each case. For the shield it is 0 + 25 = 25; for life it
        // is a tenth of the maximum, raised by the rate of the player's level.
        var more = share * hero.MaxHp * (1 + RV58.Bean.PlayerUpgrade.GetPVERateByLevel(player.Level) / 100) + number;
        var text = RolePropertySubPanel.GetRoguelikePropertyText(hero, new() { RoleCustomParameter = { ["shi_pan"] = [gift] } });
        Assert.Contains($"<color=#33ff33>{Math.Floor(more)}</color>", text.Split('\n').Single(found => found.StartsWith(line + "：", StringComparison.Ordinal)), StringComparison.Ordinal);
        // Lines for gifts the hero did not get must be missing, so each case looks for a word that
        // belongs to another gift.
        Assert.DoesNotContain(line == "魂值转化效率" ? "护盾" : "魂值", text, StringComparison.Ordinal);
    }

    [Fact]
    public void Whatever_a_journey_gives_a_hero_is_seen_in_his_window()
    {
        game.NewPlayer();
        var gifts = ConfigTable.GetAll<RoguelikeShopItemBean>().Where(row => row.tag == "super").ToList();
        // Without this check an empty selection would skip the loop and the test would pass having
        // tried nothing.
        Assert.NotEmpty(gifts);
        foreach (var gift in gifts)
        {
            // Each gift gets a fresh run, so the text before it holds no earlier gift and a
            // difference can come only from this one.
            var journey = new Journey();
            var hero = FinalHeroInstanceFactory.GenerateRogueLikeHero(gift.bindCard!, 5, null);
            var before = RolePropertySubPanel.GetRoguelikePropertyText(hero, journey.Run);
            journey.Receive(RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(gift, 1));
            Assert.True(before != RolePropertySubPanel.GetRoguelikePropertyText(hero, journey.Run), $"{gift.name} changes nothing");
        }
    }

    private sealed class Journey : IRoguelikeRun
    {
        public FakeRoguelikeRuntimeData Run { get; } = new();
        public RoguelikeRoundInfo[] Rounds => [];
        public Random? Dice => null;
        public void Announce(string text) { }
        /// <summary>
        /// A gift that the run complains about fails the test at once, with the complaint as its
        /// message.
        /// </summary>
        public void Complain(string text) => Assert.Fail(text);
    }

    /// <summary>
    /// Stores the run with the host as the current journey of a new player. It is written as JSON
    /// at this moment, so later changes to the object passed in do not reach the save.
    /// </summary>
    private void Begin(FakeRoguelikeRuntimeData run)
    {
        var player = game.NewPlayer();
        const string record = "yuchi";
        var api = GameHostApiCtrl.Current!;
        game.World.Complete(api.SetKeyValues("hint_cards", "1"));
        game.World.Complete(api.UnlockAllInfiniteTowerForTest());
        game.World.Complete(api.UnlockRecord(record));
        game.World.Complete(api.SaveRoguelikeRuntimeData(record, KXJsonFacade.ToJson(run)!));
        // Saving alone has to make the record current. If it did not, the windows opened next
        // would have no such journey to show.
        Assert.Equal(record, player.RoguelikeData.CurrentRecordKey);
    }
}

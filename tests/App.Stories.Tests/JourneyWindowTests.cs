using Engine;
using K7.ServerAPI;
using RV58.Roguelike;

namespace QinglanValley.Tests;

/// <summary>The windows of journeys, one by one.</summary>
[Collection(WholeGame.Tests)]
public sealed class JourneyWindowTests(WholeGame game)
{
    private static RoguelikeLogic Journey => RoguelikeLogic.Instance;
    private static FakeRoguelikeRuntimeData Run => Journey._roguelikeRuntimeData;

    [Fact]
    public void The_choice_of_cards_closes_before_the_window_around_it()
    {
        game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_xingxia", "1"));
        var records = game.Open<RecordMainPanel>();
        game.Tap(records.m_CustomeCard1);
        Assert.True(records.m_SelectCardSubPanel.IsActive);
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
        Assert.Equal("通关主线1-10", records.m_UnlockInfo.Text);

        game.World.Complete(api.UnlockAllInfiniteTowerForTest());
        Show(1);
        Assert.Equal($"通关主线2-12 消耗钥匙碎片:5/{player.KeyPiece}", records.m_UnlockInfo.Text);
        game.World.Complete(api.AddKeyPiece(-player.KeyPiece));
        game.Tap(records.m_PlayButton);
        Assert.Equal("钥匙碎片不足，请在弈台残局中获得。", game.LastToast);
        game.World.Complete(api.AddKeyPiece(5));
        game.Tap(records.m_PlayButton);
        game.Until(() => records.m_PlayButton.Label!.Text == "开始游戏" && !game.IsOpen<ConnectingPanel>());
        Assert.Equal(0, player.KeyPiece);

        // Nobody has to choose: his own skills come along.
        Assert.DoesNotContain("自选武学", (string[])[records.m_CustomeCard1.m_Text.Text, records.m_CustomeCard2.m_Text.Text]);
        game.Tap(records.m_PlayButton);
        game.Until(() => player.RoguelikeData.CurrentRecordKey == "tingyu" && !game.IsOpen<ConnectingPanel>());
        Run.Round = 4;
        game.Tap(game.Window<RoguelikeMainPanel>().m_CloseButton);
        game.Until(() => records.m_DeleteButton.IsActive && !game.IsOpen<ConnectingPanel>());
        Assert.False(records.m_PresetCard.IsActive);

        Show(0);
        game.Tap(records.m_PlayButton);
        Assert.Equal(("听雨夜航", "其他行侠进行中,已为你自动跳转"), (records.m_RecordName.Text, game.LastToast));
        Assert.Empty(records.m_EnhancementContent.Children);
        game.Tap(records.m_DeleteButton);
        game.Answer(confirm: false);
        Assert.Equal("tingyu", player.RoguelikeData.CurrentRecordKey);
        game.Tap(records.m_DeleteButton);
        game.Answer(confirm: true);
        game.Until(() => game.IsOpen<ShowBonusPanel>() && !game.IsOpen<ConnectingPanel>());
        Assert.Equal(("", false), (player.RoguelikeData.CurrentRecordKey, records.m_DeleteButton.IsActive));
        Assert.StartsWith("剩余金币:18", records.m_MoneyText.Text);
        Assert.NotEqual("0", records.m_StatusBarWidget.m_StatusBarItems[1].m_Text.Text);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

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
        shop.ShowGoods("all", () => isLeft = true);
        game.Tap(Offer(0));
        game.Tap(shop.m_BuyBtn);
        Assert.Equal(("钱不够", "钱不够"), (shop.m_MarkedText.Text, game.LastToast));
        game.Tap(shop.m_CancelBtn);
        Assert.Equal("消耗金币购买强化道具!", shop.m_MarkedText.Text);
        game.Tap(Offer(0));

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
        game.Tap(Offer(0));
        Assert.Equal(("已售罄", false), (shop.m_MarkedText.Text, shop.m_BonusDescPanel.Active));
        game.Tap(shop.m_CloseBtn);
        Assert.True(isLeft);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

        RoguelikeOfferUI Offer(int place) => shop.m_GoodsContent.Children[place].Owner.Get<RoguelikeOfferUI>()!;
    }

    [Fact]
    public void The_bag_fills_the_team_up_to_four()
    {
        SetOut();
        foreach (var hero in (string[])["mo_zhezhiPVE", "wen_shengPVE", "qi_yePVE", "shi_panPVE"])
            Journey.AddRoleCard(hero, 3);
        Journey.AddCard("gunshiPVE", 3);
        var bag = game.Open<RoguelikeBagPanel>();
        Assert.Equal(("裴九斤", "抡坛"), (bag.m_CardName.Text, bag.m_AttackName.Text));
        game.Tap(Card(4));
        Assert.Equal("上阵", Card(4).Label!.Text);
        game.Tap(Card(1));
        game.Tap(Card(4));
        Assert.Equal(["pei_jiujinPVE", "wen_shengPVE", "qi_yePVE", "shi_panPVE"], Run.CurRoleCards);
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
        Assert.Equal(4, spoils.m_BonusContent.Children.Count);
        game.Tap(spoils.m_BonusContent.Children[3].Owner.Get<RoguelikeOfferUI>()!.m_Button);
        Assert.Equal((1, 26), (taken, Run.CurMoney));
        game.Open<SelectBonusPanel>().Show(3, "nobody has this", () => taken++);
        Assert.Equal((2, false), (taken, game.IsOpen<SelectBonusPanel>()));
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void Who_leaves_the_game_before_he_has_chosen_finds_the_event_as_it_was()
    {
        SetOut();
        var map = game.Open<RoguelikeMainPanel>();
        map._Record = KXFrameWork.ConfigTable.ConfigTable.Get<RV58.Bean.RecordBean>("yuchi")!;
        map.Show();
        Run.MapEvents = [new("huolang", 5, 1, 3, 0)];
        map.OnEventClick(Run.MapEvents[0]);
        game.Until(game.IsOpen<RoguelikeShopPanel>);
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
        place.Destroy();
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    private void SetOut()
    {
        var player = game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.UnlockAllInfiniteTowerForTest());
        game.World.Complete(GameHostApiCtrl.Current!.UnlockRecord("yuchi"));
        Journey.Start("yuchi", [KeyValuePair.Create("pei_jiujin", 8)], []);
        game.Until(() => player.RoguelikeData.CurrentRecordKey == "yuchi" && !game.IsOpen<ConnectingPanel>());
    }
}

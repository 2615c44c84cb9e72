using RV58.Roguelike;

namespace GameHost.Tests;

/// <summary>What the operations answer and change. After each, both sides have to be equal.</summary>
[Collection(nameof(OneHost))]
public sealed class OperationTests(HostFixture host)
{
    [Fact]
    public async Task A_new_player_can_fight_at_once()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var data = player.Data;
        Assert.Equal((1, 2000, 300), (data.Level, data.Money, data.Gold));
        Assert.Equal(4, data.GetDeckRoleCards(0).Length);
        Assert.Equal(4, data.GetDeckSkillCards(0).Length);
        Assert.All(data.GetDeckRoleCards(0), key => Assert.True(data.GetHeroByKey(key)!.Level > 0));
        var mails = await player.Client.Expect<List<Email>>().CallAsync0("GetMailList");
        Assert.Equal("谷口来信", Assert.Single(mails!).Title);
        AssertEqual(player);
    }

    [Fact]
    public async Task The_first_evening()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client) = (player.Data, player.Client);

        var cards = await client.Expect<List<string>>().CallAsync0("Pray");
        Assert.Equal(10, cards!.Count);
        foreach (var card in cards.Distinct().Where(data.CanUnlock))
            Assert.True(await client.Expect<bool>().CallAsync1("UnlockGameCard", card));

        var won = await client.Expect<BonusMsgDTO>().CallAsync0("WinInfiniteFloor");
        Assert.Equal((CommonRetCode.Success, 2), (won.RetCode, data.InfiniteFloorIndex));
        Assert.Contains(won.Rst, bonus => bonus.Type == BonusType.Money);

        Assert.Equal(1, await client.Expect<int>().CallAsync0("AcceptGuide") - (data.GuideStatus - 1));
        var letter = (await client.Expect<List<Email>>().CallAsync0("GetMailList"))![0];
        var money = data.Money;
        Assert.Equal(CommonRetCode.Success, (await client.Expect<BonusMsgDTO>().CallAsync1("DeliverMail", letter.Id)).RetCode);
        Assert.Equal(money + 1000, data.Money);
        Assert.Equal(CommonRetCode.Fail, (await client.Expect<BonusMsgDTO>().CallAsync1("DeliverMail", letter.Id)).RetCode);

        Assert.True((await client.Expect<CheckInDTO>().CallAsync0("CheckIn")).RtnCode);
        Assert.False((await client.Expect<CheckInDTO>().CallAsync0("CheckIn")).RtnCode);
        AssertEqual(player);
    }

    [Fact]
    public async Task A_purchase_pays_once_however_often_it_is_sent()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var client = player.Client;
        await client.Expect<bool>().CallAsync1("AddGold", 10_000);
        var gold = player.Data.Gold;
        var id = await client.Expect<string>().CallAsync2("CreateTransactionId", "基础商店", "祈福灵珠");
        for (var i = 0; i < 3; i++)
        {
            var bought = await client.Expect<BuyShopItemResult>().CallAsync4("BuyShopItem", "基础商店", "祈福灵珠", 2, id!);
            Assert.Equal((ShopRetCode.Success, 2), (bought.RetCode, bought.Bonus!.Single().Count));
        }
        Assert.Equal(gold - 600, player.Data.Gold);
        AssertEqual(player);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    [InlineData(int.MaxValue)]
    [InlineData(11)]
    public async Task Nobody_buys_nothing_less_or_more_than_there_is(int count)
    {
        using var player = await TestPlayer.Enter(host.Address);
        await player.Client.Expect<bool>().CallAsync1("AddGold", 100_000);
        var before = player.Data.Gold;
        var id = await player.Client.Expect<string>().CallAsync2("CreateTransactionId", "基础商店", "祈福灵珠");
        var answer = await player.Client.Expect<BuyShopItemResult>().CallAsync4("BuyShopItem", "基础商店", "祈福灵珠", count, id!);
        Assert.NotEqual(ShopRetCode.Success, answer.RetCode);
        Assert.Equal(before, player.Data.Gold);
    }

    [Fact]
    public async Task Equipment_is_worn_grows_and_goes_back()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client) = (player.Data, player.Client);
        await client.Expect<CommonMsgDTO>().CallAsync1("GetMoneyForTest", 100_000);
        var set = KXFrameWork.ConfigTable.ConfigTable.GetAll<RV58.Bean.TaozhuangBean>().First().id!;
        var pieces = (await client.Expect<CommonStrListMsgDTO>().CallAsync3("AddEquipmentForTest", set, 6, 5)).Rst;
        var hero = data.GetDeckRoleCards(0)[0];

        Assert.Equal(CommonRetCode.Success, await client.Expect<CommonRetCode>().CallAsync2("EquipEquipment", pieces[0], hero));
        Assert.True(data.GetHeroByKey(hero)!.HasEquipment(pieces[0]));
        // Worn pieces, the target itself and those of others are no fodder.
        Assert.Equal(CommonRetCode.Fail, await client.Expect<CommonRetCode>().CallAsync2("LevelUpEquipment", pieces[1], new List<string> { pieces[0] }));
        Assert.Equal(CommonRetCode.Fail, await client.Expect<CommonRetCode>().CallAsync2("LevelUpEquipment", pieces[1], new List<string> { pieces[1] }));
        Assert.Equal(CommonRetCode.Success, await client.Expect<CommonRetCode>().CallAsync2("LevelUpEquipment", pieces[0], pieces.Skip(1).ToList()));
        Assert.True(data.GetEquipmentByUuid(pieces[0])!.Level > 1);
        Assert.Single(data.Equipments);
        Assert.Equal(CommonRetCode.Success, await client.Expect<CommonRetCode>().CallAsync2("UnEquipEquipment", pieces[0], hero));
        Assert.False(data.GetHeroByKey(hero)!.HasEquipment(pieces[0]));

        // An update may have taken its row away meanwhile.
        await client.Expect<CommonRetCode>().CallAsync2("EquipEquipment", pieces[0], hero);
        player.AtHost.GetEquipmentByUuid(pieces[0])!.BeanID = "gone";
        Assert.Equal(CommonRetCode.Success, await client.Expect<CommonRetCode>().CallAsync2("UnEquipEquipment", pieces[0], hero));
        Assert.False(data.GetHeroByKey(hero)!.HasEquipment(pieces[0]));
        AssertEqual(player);
    }

    [Fact]
    public async Task A_day_and_an_hour_bring_what_they_promise()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client) = (player.Data, player.Client);
        Assert.Equal(0, await client.Expect<int>().CallAsync0("CalcIdleMoney"));
        var began = host.Clock.Now;
        host.Clock.Now = began.AddHours(3);
        var three = await client.Expect<int>().CallAsync0("CalcIdleMoney");
        host.Clock.Now = began.AddDays(2);
        Assert.Equal(three * 4, await client.Expect<int>().CallAsync0("GatherIdleMoney"));
        Assert.Equal(1, data.GetDailyFlag(DailyTaskNode.GATHER_MONEY));
        host.Clock.Now = began.AddDays(3);
        Assert.True((await client.Expect<CanCheckInDTO>().CallAsync0("CanCheckIn")).CanCheckIn);
        Assert.Equal(0, data.GetDailyFlag(DailyTaskNode.GATHER_MONEY));
        // The lobby tells of a full pool, whatever it asked for.
        Assert.Equal(three * 4, data.InfiniteIdleMoney);
        // A clock that is set back brings nothing a second time.
        host.Clock.Now = began;
        var tickets = data.ChallengeTicket;
        Assert.Equal(three * 4, await client.Expect<int>().CallAsync0("GatherIdleMoney"));
        Assert.Equal(0, await client.Expect<int>().CallAsync0("CalcIdleMoney"));
        Assert.Equal(tickets, data.ChallengeTicket);
        AssertEqual(player);
    }

    [Fact]
    public async Task A_day_comes_once_however_often_the_clock_is_set()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client, today) = (player.Data, player.Client, host.Clock.Now);
        host.Clock.Now = today.AddHours(3);
        Assert.True(await CheckIn());
        Assert.True(await client.Expect<int>().CallAsync0("GatherIdleMoney") > 0);
        await client.CallAsync1("AddChallengeTicket", -data.ChallengeTicket);
        foreach (var hours in (int[])[-24, 3, -48, 3])
        {
            host.Clock.Now = today.AddHours(hours);
            Assert.False(await CheckIn());
            Assert.Equal((0, 0), (await client.Expect<int>().CallAsync0("GatherIdleMoney"), data.ChallengeTicket));
        }
        // Nobody waits for years because his clock was wrong once.
        host.Clock.Now = today.AddDays(1000);
        Assert.True(await CheckIn());
        host.Clock.Now = today;
        Assert.True(await CheckIn());
        host.Clock.Now = today.AddDays(1);
        Assert.True(await CheckIn());
        host.Clock.Now = today;
        AssertEqual(player);

        async Task<bool> CheckIn() => (await client.Expect<CheckInDTO>().CallAsync0("CheckIn")).RtnCode;
    }

    [Fact]
    public async Task Letters_come_on_their_day_to_who_never_leaves()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var today = host.Clock.Now;
        var letters = new List<int>();
        for (var day = 0; day < 9; day++)
        {
            host.Clock.Now = today.AddDays(day);
            letters.Add((await player.Client.Expect<List<Email>>().CallAsync0("GetMailList"))!.Count);
        }
        Assert.Equal([1, 1, 1, 2, 2, 2, 2, 3, 3], letters);
        host.Clock.Now = today.AddDays(20);
        Assert.Equal("久违", (await player.Client.Expect<List<Email>>().CallAsync0("GetMailList"))![0].Title);
        host.Clock.Now = today;
    }

    [Fact]
    public async Task Who_takes_what_he_sees_gets_all_that_his_letters_brought()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client) = (player.Data, player.Client);
        var gold = data.Gold;
        for (var i = 0; i < 70; i++)
            Assert.True(await client.Expect<bool>().CallAsync2("GMSendEmail", new Email { Title = "账", Content = "", Bonus = "gold:1" }, data.Uid));
        for (var visit = 0; visit < 2; visit++)
            foreach (var letter in (await client.Expect<List<Email>>().CallAsync0("GetMailList"))!)
            {
                await client.Expect<Email>().CallAsync1("ReadMail", letter.Id);
                await client.Expect<BonusMsgDTO>().CallAsync1("DeliverMail", letter.Id);
            }
        Assert.Equal(gold + 70, data.Gold);
        Assert.False(await client.Expect<bool>().CallAsync0("HasNewMail"));
        AssertEqual(player);
    }

    [Fact]
    public async Task Only_those_on_the_list_can_be_challenged()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var client = player.Client;
        await client.CallAsync1("AddLeitaiTicket", 5);
        var place = (await client.Expect<LeitaiInfo>().CallAsync0("GetOrCreateLeitaiInfo"))!.Rank;
        var list = (await client.Expect<Dictionary<int, LeitaiInfo>>().CallAsync0("GetLeitaiInfoList"))!;
        Assert.Equal(Enumerable.Range(place - 10, 11), list.Keys.Order());
        var tickets = player.Data.LeitaiTicket;
        foreach (var nobody in (int[])[1_000_000, list[place].Id, 7])
            Assert.Equal(LeitaiRetCode.HeInfoNull, await client.Expect<LeitaiRetCode>().CallAsync1("UseLeitaiTicket", nobody));
        Assert.Equal(tickets, player.Data.LeitaiTicket);
        Assert.Equal(LeitaiRetCode.OK, await client.Expect<LeitaiRetCode>().CallAsync1("UseLeitaiTicket", list[place - 10].Id));
        Assert.Equal(place - 10, (await client.Expect<LeitaiInfo>().CallAsync0("GetOrCreateLeitaiInfo"))!.Rank);
    }

    [Fact]
    public async Task What_got_lost_on_the_way_comes_with_the_next_answer()
    {
        using var player = await TestPlayer.Enter(host.Address);
        using (var other = await player.Deaf(host.Address))
        {
            await other.CallAsync1("AddLeitaiTicket", 3);
            await other.CallAsync1("AddKeyPiece", 2);
        }
        await player.Client.CallAsync1("AddKeyPiece", 1);
        Assert.Equal(3, player.Data.KeyPiece);
        AssertEqual(player);
    }

    [Fact]
    public async Task A_journey_pays_for_its_rounds_however_it_ends_and_a_goal_pays_once()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var client = player.Client;
        await client.Expect<int>().CallAsync0("UnlockAllInfiniteTowerForTest");
        Assert.True(await client.Expect<bool>().CallAsync1("UnlockRecord", "yuchi"));
        Assert.Equal((80, 80, 0), (await End(2, RoguelikeFinishType.Lose), await End(2, RoguelikeFinishType.GiveUp), await End(0, RoguelikeFinishType.Lose)));
        // A goal pays once: thirty 元宝 and a point the first time.
        Assert.Equal((5 * 40 + 31, 5 * 40), (await End(5, RoguelikeFinishType.Lose), await End(5, RoguelikeFinishType.Lose)));
        AssertEqual(player);

        // One that an update took away doesn't keep anybody from the others.
        player.AtHost.RoguelikeData.CurrentRecordKey = "gone";
        await player.Load();
        Assert.Equal("", player.Data.RoguelikeData.CurrentRecordKey);

        async Task<int> End(int round, int how)
        {
            await client.CallAsync2("SaveRoguelikeRuntimeData", "yuchi", "{}");
            var rewards = await client.Expect<List<BonusDTO>>().CallAsync4("RoguelikeFinish", "yuchi", round, 0, how);
            return rewards?.Sum(reward => reward.Count) ?? 0;
        }
    }

    /// <summary>The tests' own process has more than a host by itself.</summary>
    [Fact]
    public async Task Treasures_and_rounds_of_all_journeys_are_counted()
    {
        using var process = new HostProcess();
        await process.Start();
        using var player = await TestPlayer.Enter(process.Address);
        await player.Client.Expect<int>().CallAsync0("UnlockAllInfiniteTowerForTest");
        await player.Client.Expect<bool>().CallAsync1("UnlockRecord", "yuchi");
        foreach (var round in (int[])[2, 1])
        {
            await player.Client.CallAsync2("SaveRoguelikeRuntimeData", "yuchi", """{"Round":3,"Treasures":["投石筒","失传秘籍"]}""");
            await player.Client.Expect<List<BonusDTO>>().CallAsync4("RoguelikeFinish", "yuchi", round, 0, RoguelikeFinishType.Lose);
        }
        Assert.Equal((4, 3), (player.Data.AchievementCounter["rogue_treasure"], player.Data.AchievementCounter["rogue_round"]));
    }

    [Fact]
    public async Task A_dungeon_is_closed_until_it_is_earned()
    {
        using var player = await TestPlayer.Enter(host.Address);
        Assert.Equal((false, CommonRetCode.Fail), await Enter());
        for (var floor = 1; floor <= 7; floor++)
            await player.Client.Expect<BonusMsgDTO>().CallAsync0("WinInfiniteFloor");
        Assert.Equal((true, CommonRetCode.Success), await Enter());

        // Saved before the road opened it.
        player.AtHost.UnLockedFarmBoss.Clear();
        await player.Load();
        Assert.Equal((true, CommonRetCode.Success), await Enter());
        AssertEqual(player);

        async Task<(bool, CommonRetCode)> Enter() =>
            (player.Data.IsFarmOpen("wulin_1"), (await player.Client.Expect<BonusMsgDTO>().CallAsync1("GetFarmBonus", "wulin_1")).RetCode);
    }

    [Fact]
    public async Task What_the_game_could_not_ask_for_any_more_is_there_at_the_next_login()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client) = (player.Data, player.Client);
        await client.Expect<int>().CallAsync2("AddItemForTest", "祈福灵珠", 10);
        while (!data.GameCards.Any(card => data.CanUnlock(card.Key)))
            await client.Expect<List<string>>().CallAsync0("Pray");
        await client.CallAsync1("SetPlayerLevel", 3);
        for (var floor = 1; floor <= 10; floor++)
            await client.Expect<BonusMsgDTO>().CallAsync0("WinInfiniteFloor");
        Assert.True(data.HasUnlockSpeedBattle());

        // Saved before the road gave it.
        player.AtHost.KeyValues.Remove("UnlockSpeedBattle");
        var gold = data.Gold;
        await player.Load();
        Assert.DoesNotContain(player.Data.GameCards, card => player.Data.CanUnlock(card.Key));
        Assert.True(player.Data.HasUnlockSpeedBattle());
        Assert.Equal(gold + 60, player.Data.Gold);
        await player.Load();
        Assert.Equal(gold + 60, player.Data.Gold);
        AssertEqual(player);
    }

    [Fact]
    public async Task Only_the_password_opens_an_account()
    {
        using var player = await TestPlayer.Enter(host.Address);
        await player.Client.Expect<SMsgRegister>().CallAsync1("Register", new CMsgRegister { Username = "门客", Password = "剑" });
        foreach (var (name, password, code) in ((string, string, int)[])
            [("门客", "刀", ServerCode.WRONG_PASSWORD), ("门客", "", ServerCode.WRONG_PASSWORD), ("客门", "剑", ServerCode.NO_USER), ("门客", "剑", ServerCode.OK)])
        {
            var answer = await player.Client.Expect<SMsgLogin>().CallAsync1("Login", new CMsgLogin { Username = name, Password = password });
            Assert.Equal((code, code == ServerCode.OK), (answer.Code, !string.IsNullOrEmpty(answer.Token)));
        }
    }

    [Fact]
    public async Task A_login_elsewhere_ends_the_older_one()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var elsewhere = await player.Deaf(host.Address);
        Assert.True(await elsewhere.Expect<bool>().CallAsync1("AddGold", 1));
        Assert.Equal(TokenLoginRetCode.Success, (await elsewhere.Expect<GameHost_TokenLogin>().CallAsync2("TokenLogin", player.Account, "")).RetCode);
        var gold = player.AtHost.Gold;
        await Assert.ThrowsAnyAsync<Exception>(() => elsewhere.Expect<bool>().CallAsync1("AddGold", 1));
        Assert.Equal(gold, player.AtHost.Gold);
    }

    [Fact]
    public async Task Nor_does_a_call_that_waited_meanwhile_bring_the_older_one_back()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var elsewhere = await player.Deaf(host.Address);
        await Host.Current.Gate.WaitAsync();
        var late = elsewhere.Expect<string>().CallAsync0("SyncData");
        // One that comes later is refused all the same.
        await Task.Delay(200);
        Host.Current.Sessions.Start(player.AtHost.Uid);
        Host.Current.Gate.Release();
        Assert.Equal(ErrorCode.NeedAuth, (await Assert.ThrowsAsync<RpcExceptionClient>(() => late)).ErrorCode);
        await Assert.ThrowsAsync<RpcExceptionClient>(() => elsewhere.Expect<int>().CallAsync0("QueryGold"));
    }

    [Fact]
    public async Task Players_give_themselves_nothing()
    {
        using var game = new HostProcess();
        await game.Start(forDevelopers: false);
        using var player = await TestPlayer.Enter(game.Address);
        var gold = player.Data.Gold;
        await player.Client.Expect<bool>().CallAsync1("AddGold", 1000);
        await player.Load();
        Assert.Equal(gold, player.Data.Gold);
    }

    [Fact]
    public async Task Only_the_first_visit_to_a_dungeon_brings_the_first_reward()
    {
        using var player = await TestPlayer.Enter(host.Address);
        player.AtHost.UnLockedFarmBoss.Add("qiecuo_1");
        var gold = player.Data.Gold;
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.Equal(CommonRetCode.Success, (await player.Client.Expect<BonusMsgDTO>().CallAsync1("GetFarmBonus", "qiecuo_1")).RetCode);
            Assert.Equal((gold + 40, 1), (player.Data.Gold, player.Data.AchievementCounter.ValueOr("win_duel", 0)));
        }
    }

    [Fact]
    public async Task Eight_prayers_hold_one_of_the_best_cards()
    {
        using var player = await TestPlayer.Enter(host.Address);
        for (var seed = 0; seed < 100; seed++)
        {
            player.AtHost.KeyValues["pray_since_ssr"] = "0";
            var random = new Random(seed);
            Assert.Contains(Enumerable.Range(0, 8).SelectMany(_ => Rules.Prayer.Draw(player.AtHost, random)), card => RV58.Bean.Gamecard.GetCard(card)!.quality == "SSR");
        }
    }

    [Fact]
    public async Task Nobody_pays_for_what_isn_t_there()
    {
        using var player = await TestPlayer.Enter(host.Address);
        await player.Client.Expect<bool>().CallAsync1("AddGold", 10_000);
        Host.Current.Content.Shop("基础商店").Add(new() { Id = "无", ItemKey = "无", BonusDeliver = "card:plou#1", Currency = "元宝", Price = 10 });
        var before = player.Data.Gold;
        var id = await player.Client.Expect<string>().CallAsync2("CreateTransactionId", "基础商店", "无");
        Assert.NotEqual(ShopRetCode.Success, (await player.Client.Expect<BuyShopItemResult>().CallAsync4("BuyShopItem", "基础商店", "无", 1, id!)).RetCode);
        Assert.NotEqual(ShopRetCode.Success, await player.Client.Expect<int>().CallAsync1("BuyTenZhuzi", "无"));
        Assert.Equal(before, player.Data.Gold);
    }

    [Fact]
    public async Task Nothing_is_given_more_often_than_it_is_there()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var (data, client) = (player.Data, player.Client);
        await client.Expect<bool>().CallAsync1("AddGold", 100_000);
        await client.CallAsync1("SetPlayerLevel", 2);
        await client.Expect<CommonMsgDTO>().CallAsync2("AddDailyTaskProgress", "1", 2);
        await client.Expect<int>().CallAsync2("AchievementSet", "win_floor", 20);
        var day = host.Clock.Now;
        player.AtHost.TimeBoxList.Add(new(player.AtHost.Domain, RV58.Bean.Item.GetItem("挑战券")!) { Key = "匣", CanOpenTime = Host.Current.Now.AddHours(1) });

        await Brings(1, async () => (await client.Expect<List<BonusDTO>>().CallAsync1("DeliverLevelUpgradeBonus", 2))?.Count > 0);
        await Brings(0, async () => (await client.Expect<List<BonusDTO>>().CallAsync1("DeliverLevelUpgradeBonus", 3))?.Count > 0);
        await Brings(1, async () => await client.Expect<int>().CallAsync1("BuyTenZhuzi", "祈福灵珠") == ShopRetCode.Success);
        await Brings(1, async () => (await client.Expect<CommonMsgDTO>().CallAsync1("CollectDailyTaskBonus", "1")).RetCode == CommonRetCode.Success);
        await Brings(1, async () => await client.Expect<CommonRetCode>().CallAsync2("GetAchievementBonus", "floor", 0) == CommonRetCode.Success);
        await Brings(0, OpenChest);
        host.Clock.Now = day.AddHours(1);
        await Brings(1, OpenChest);
        host.Clock.Now = day;
        AssertEqual(player);

        async Task Brings(int times, Func<Task<bool>> get)
        {
            var before = (data.Gold, data.Money, data.GetItemCount("祈福灵珠"));
            for (var i = 0; i < 3; i++)
            {
                Assert.Equal(i < times, await get());
                Assert.Equal(i < times, before != (data.Gold, data.Money, data.GetItemCount("祈福灵珠")));
                before = (data.Gold, data.Money, data.GetItemCount("祈福灵珠"));
            }
        }

        async Task<bool> OpenChest() =>
            (await client.Expect<CommonStrListMsgDTO>().CallAsync1("OpenTimeBox", new OpenTimeBoxDTO { BoxKey = "匣" })).RetCode == CommonRetCode.Success;
    }

    [Fact]
    public async Task A_step_of_a_story_counts_once()
    {
        using var player = await TestPlayer.Enter(host.Address);
        await player.Client.Expect<int>().CallAsync1("UpdateGameMapInfo", new CMsgGameMapUpdate { mapKey = "dukou" });
        Assert.Equal("dukou", player.AtHost.CurrentGameMap!.MapKey);
        var money = player.Data.Money;
        for (var i = 0; i < 2; i++)
        {
            Assert.True(await player.Client.Expect<bool>().CallAsync1("RunServerScript", new CMsgRunServerScript { ScriptId = "dukou_ling" }));
            Assert.Equal(("铃", money + 1500), (player.AtHost.RpgData.GetDomainParas().GetString("渡口"), player.AtHost.Money));
        }
    }

    [Fact]
    public async Task Pages_of_a_browser_get_no_answer()
    {
        using var browser = new HttpClient();
        foreach (var (origin, status) in ((string?, int)[])[("https://example.com", 403), (null, 200)])
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, host.Address + "/KXRpc/negotiate?negotiateVersion=1");
            if (origin is not null)
                request.Headers.Add("Origin", origin);
            Assert.Equal(status, (int)browser.Send(request).StatusCode);
        }
    }

    private static void AssertEqual(TestPlayer player)
    {
        var (here, there) = (Objects(player.Data), Objects(player.AtHost));
        Assert.Equal(string.Join('\n', there.Except(here)), string.Join('\n', here.Except(there)));
    }

    private static string[] Objects(GameData data) => QuillJSONV2Facade.ToJsonByV2(data.Save(), sort: true).Split("},");
}

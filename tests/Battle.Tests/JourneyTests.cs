/*
 * Plays journeys through the game's content, first whole and then rule by rule. JourneyTests gets
 * a seeded Journey from Begin and hands it to a Wanderer together with a way to fight: Skirmish,
 * which makes up a result, or Wanderer.Fight. JourneyRuleTests has a journey of its own for each
 * case, writes the state it needs straight into Run, calls the rule and reads Run, News,
 * Complaints or the answer. Content must be loaded before a journey is made, since its record is
 * looked up in ConfigTable.
 */
using System.Collections.Concurrent;
using K7.BattleGUI;
using K7.GameMap;
using RV58.Roguelike;

namespace Battle.Tests;

/// <summary>Whole journeys with the game's content, played by somebody sensible.</summary>
public class JourneyTests
{
    /// <summary>
    /// Seeds for each record. Five records with 200 seeds make the thousand of the test's name.
    /// </summary>
    private const int Count = 200;

    private static readonly string[] records = ["yuchi", "tingyu", "changguai", "qianji", "yumo"];

    [Theory]
    [InlineData("yuchi")]
    [InlineData("tingyu")]
    [InlineData("changguai")]
    [InlineData("qianji")]
    [InlineData("yumo")]
    public void A_thousand_journeys_come_to_their_end_and_none_is_like_another(string record)
    {
        // The parallel bodies add to it from several threads, which a plain List wouldn't bear.
        var ways = new ConcurrentBag<string>();
        // The index is the seed, the only input that differs from one journey to the next.
        Parallel.For(0, Count, seed =>
        {
            using var journey = Begin(record, seed);
            var wanderer = new Wanderer(journey, Skirmish);
            wanderer.SetOut([]);
            // The map is checked before each round is played, the first included, so a bad layout
            // shows in the round that made it.
            do
            {
                var map = journey.Run.MapEvents;
                Assert.NotEmpty(map);
                Assert.Equal(map.Count, map.DistinctBy(placed => placed.CurEventKey).Count());
                Assert.Equal(map.Count, map.DistinctBy(placed => placed.Pos).Count());
                Assert.All(map, placed => Assert.InRange(placed.Pos, 1, 9));
                // Saving and loading takes place in every round, so the wanderer goes on with a
                // journey that has been through it.
                Assert.True(journey.Reload(), "What was saved isn't what was loaded");
            }
            while (wanderer.PlayRound());
            Assert.Empty(journey.Complaints);
            // Whoever hasn't won must have been stopped while there were still rounds to play;
            // running past the last one without a victory fails.
            Assert.True(wanderer.HasWon || journey.Run.Round <= journey.Rounds.Length);
            // Fights may come again, stories don't.
            var history = journey.Run.ChooseHistory.ConvertAll(placed => placed.CurEventKey!);
            // An event whose script starts with "lua" counts as a story. The others are left out,
            // as they may be met twice.
            var stories = history.Where(key => ConfigTable.Get<RoguelikeEventBean>(key)!.script!.StartsWith("lua", StringComparison.Ordinal)).ToList();
            // Distinct keeps the first of each key in order, so the two lists are equal only if no
            // story came twice.
            Assert.Equal(stories.Distinct(), stories);
            // A way is the events chosen, in their order, and the items held at the end. Two
            // journeys with the same events still differ if their items do.
            ways.Add(string.Join(' ', history) + string.Join(' ', journey.Run.Items.Select(item => item.Key)));
        });
        Assert.Equal(Count, ways.Distinct().Count());
    }

    [Fact]
    public void A_fair_share_of_journeys_is_won_and_each_record_goes_its_own_way()
    {
        GameContent.Load();
        var won = new List<int>();
        var met = new Dictionary<string, HashSet<string>>();
        foreach (var record in records)
        {
            var wanderers = new Wanderer[12];
            // Each body writes only the slot of its own seed, so the array needs no lock.
            Parallel.For(0, wanderers.Length, seed =>
            {
                using var journey = Begin(record, seed);
                wanderers[seed] = new(journey, Wanderer.Fight);
                wanderers[seed].Play([KeyValuePair.Create("huichun", 8), KeyValuePair.Create("polu", 8)]);
            });
            won.Add(wanderers.Count(wanderer => wanderer.HasWon));
            // Each journey was disposed at the end of its loop body, so this relies on Run staying
            // readable afterwards.
            met[record] = [.. wanderers.SelectMany(wanderer => wanderer.Journey.Run.ChooseHistory).Select(placed => placed.CurEventKey!)];
        }
        // The first is for beginners.
        Assert.All(won, number => Assert.InRange(number, 3, 12));
        // Out of 60 journeys, five records with twelve each. The bounds on both sides catch
        // content that has become too easy as well as too hard.
        Assert.InRange(won.Sum(), 25, 54);
        // Each pair is compared both ways, because the share is taken of the first record's
        // events: of 10 events, at most 6 may also turn up with the other.
        foreach (var (record, events) in met)
            foreach (var (other, others) in met)
                Assert.True(record == other || events.Intersect(others).Count() < 0.7 * events.Count, $"{record} is like {other}");
    }

    [Fact]
    public void A_script_that_fails_is_named_with_its_event_and_line()
    {
        using var journey = Begin("yuchi", 1);
        // The script is handed over as text, and the event's key is only a name to be found again
        // in the message.
        var error = Assert.Throws<ScriptError>(() => journey.Tell(new("nowhere", 1, 1, 1, 0), "Roguelike_Event", "function() error('断') end"));
        Assert.Matches(@"^event nowhere: roguelike/Roguelike_Event\.lua:\d+: 断", error.Message);
    }

    /// <summary>
    /// The caller has to dispose of the journey. Parallel bodies call this at the same time, so
    /// Load and Bind must bear being repeated.
    /// </summary>
    private static Journey Begin(string record, int seed)
    {
        GameContent.Load();
        Solo<INJson, NJsonImpl>.Bind();
        return new(GameContent.OwnFolder, ConfigTable.Get<RecordBean>(record)!, seed);
    }

    /// <summary>A battle that takes no time: it wounds, and is lost by those who are weak already.</summary>
    private static BattleResultInfo? Skirmish(Journey journey, string key)
    {
        // An event that names a battlefield missing from the content fails here, although no
        // battle is fought.
        Assert.NotNull(ConfigTable.Get<BattleFieldDataBean>(key));
        var team = journey.CreateTeam(journey.PlayerLevel);
        Assert.NotEmpty(team.Roles);
        // With less than a twentieth of full health, one fight in three is lost, and null says so.
        // With a maximum of 1000 this begins at 49.
        if (journey.Run.CurHealth < journey.Run.MaxHealth / 20 && journey.Dice.Next(3) == 0)
            return null;
        // The team keeps 90 to 100 percent of its health as Soul. Each role ends with anything
        // from 0 to one below its maximum, as Next leaves out its upper bound, so nobody comes
        // back unhurt.
        return new()
        {
            TeamInfoDic = { [0] = new() { Id = 0, Soul = (int)(journey.Run.CurHealth * (0.9 + 0.1 * journey.Dice.NextDouble())) } },
            RoleInfoDic = team.Roles.Select((role, id) => new RoleInfo { Id = id, Key = role.RoleKey, MaxHp = (int)role.ValueDict["maxhp"], Hp = journey.Dice.Next((int)role.ValueDict["maxhp"]) }).ToDictionary(role => role.Id),
        };
    }
}

/// <summary>The rules of journeys, one by one.</summary>
public sealed class JourneyRuleTests : IDisposable
{
    private readonly Journey journey;

    /// <summary>
    /// xUnit makes a new instance for every case, so what one case writes into Run never reaches
    /// another.
    /// </summary>
    public JourneyRuleTests()
    {
        GameContent.Load();
        journey = new(GameContent.OwnFolder, ConfigTable.Get<RecordBean>("yuchi")!, seed: 1);
    }

    private FakeRoguelikeRuntimeData Run => journey.Run;

    public void Dispose() => journey.Dispose();

    /// <summary>
    /// Lines are joined by "and", and "!" turns one round. skillLv holds while the skill is below
    /// the level named: held at 3 it fails #3 and passes #4, and a skill not held passes #1.
    /// superEnhance likewise holds only while that enhancement is missing. A word nobody knows
    /// holds, without a complaint.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("role:shi_panPVE", true)]
    [InlineData("role:qi_yePVE", false)]
    [InlineData("!role:qi_yePVE\nskill:huichunPVE", true)]
    [InlineData("role:shi_panPVE\nprobability:0", false)]
    [InlineData("skillLv:huichunPVE#3", false)]
    [InlineData("skillLv:huichunPVE#4", true)]
    [InlineData("skillLv:poluPVE#1", true)]
    [InlineData("item:ruiqi", true)]
    [InlineData("!have_explore_item:ruiqi", false)]
    [InlineData("superEnhance:shi_panPVE#1", false)]
    [InlineData("superEnhance:shi_panPVE#2", true)]
    [InlineData("probability:1.1", true)]
    [InlineData("nobody knows", true)]
    public void Conditions_hold_or_not(string condition, bool holds)
    {
        (Run.RoleCards["shi_panPVE"], Run.SkillCards["huichunPVE"]) = (8, 3);
        // ruiqi is there for the item conditions, and super_shi_pan_1 is what makes superEnhance
        // #1 fail while #2 still holds.
        Run.Items.AddRange([RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance("ruiqi", 1), RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance("super_shi_pan_1", 1)]);
        Assert.Equal(holds, journey.IsConditionTrue(condition));
        Assert.Empty(journey.Complaints);
    }

    /// <summary>
    /// Unlike an unknown word, a known one with an unreadable number fails the condition and leaves
    /// exactly one complaint that quotes it.
    /// </summary>
    [Fact]
    public void A_condition_that_nobody_can_read_is_told_and_doesnt_hold()
    {
        Assert.False(journey.IsConditionTrue("probability:often"));
        Assert.Contains("probability:often", Assert.Single(journey.Complaints));
    }

    /// <summary>
    /// The first triples the money, 40 to 120. AddMoney may go below zero and Recover above the
    /// maximum, 90 + 25 = 115. Taking a fifth off the maximum pulls health down with it, from 90 to
    /// 80. An unknown name changes nothing.
    /// </summary>
    [Theory]
    [InlineData("金钥匙", "3", 120, 90, 100)]
    [InlineData("AddMoney", "-50", -10, 90, 100)]
    [InlineData("Recover", "25", 40, 115, 100)]
    [InlineData("金质旋风土豆", "0.2", 40, 80, 80)]
    [InlineData("nobody knows", "1", 40, 90, 100)]
    public void Triggers_change_what_is_carried(string name, string arguments, int money, int health, int most)
    {
        (Run.CurMoney, Run.CurHealth, Run.MaxHealth) = (40, 90, 100);
        journey.AddTriggers([new(name, arguments)]);
        Assert.Equal((money, health, most), (Run.CurMoney, Run.CurHealth, Run.MaxHealth));
    }

    [Fact]
    public void Chance_tells_whom_it_has_chosen()
    {
        // The first trigger picks its hero by chance; with this one put in hand, the outcome can
        // be foretold: 8 + 3 = 11.
        Run.RoleCards["shi_panPVE"] = 8;
        // The second trigger names its skill and the level it is learnt at. News must follow the
        // order of the triggers.
        journey.AddTriggers([new("狗会理丹药", "3"), new("祈福灵珠", "huichunPVE#10")]);
        Assert.Equal((11, 10), (Run.RoleCards["shi_panPVE"], Run.SkillCards["huichunPVE"]));
        Assert.Equal(["石磐升了3级", "学会了回春帖"], journey.News);
    }

    [Fact]
    public void A_new_gift_takes_the_place_of_one_of_the_same_name()
    {
        // The name is what stands before "#". The second maxhp goes where the first one stood
        // instead of to the end, so the order in the result matters.
        journey.AddTriggers([new("setRoleCustomParameter", "shi_panPVE,maxhp#100"), new("setRoleCustomParameter", "shi_panPVE,dps#5"), new("setRoleCustomParameter", "shi_panPVE,maxhp#300")]);
        Assert.Equal(["maxhp#300", "dps#5"], Run.RoleCustomParameter["shi_panPVE"]);
    }

    [Fact]
    public void The_bag_tells_by_how_much_gifts_raise_an_attack()
    {
        // Only the triggers are handed over, not the items, so the 0.4 must come from what the
        // triggers have left behind. A hero without gifts has 0.
        journey.AddTriggers(RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance("super_qi_ye_1", 2).Trigger);
        journey.AddTriggers(RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance("super_qi_ye_2", 1).Trigger);
        Assert.Equal((0.4f, 0), (journey.GetRoleDpsDelta("qi_yePVE"), journey.GetRoleDpsDelta("shi_panPVE")));
    }

    [Fact]
    public void Debts_can_be_paid_but_not_raised()
    {
        Run.CurMoney = 30;
        // From 30 down to -20 is allowed once. After that even -1 is refused, while income is
        // still taken: -20 + 60 = 40, which also shows that the refusal cost nothing.
        Assert.True(journey.TryChangeMoney(-50));
        Assert.False(journey.TryChangeMoney(-1));
        Assert.True(journey.TryChangeMoney(60));
        Assert.Equal(40, Run.CurMoney);
    }

    [Fact]
    public void Who_comes_first_stands_in_the_team_and_enhancements_find_all()
    {
        // Six heroes set out with pei_jiujin in front, but only the first four find a place in the
        // team.
        string[] heroes = ["shi_pan", "wen_sheng", "qi_ye", "yan_zhu", "lu_xiaoman"];
        journey.SetOut("yuchi", heroes.Prepend("pei_jiujin").Append("huichun").Select(key => KeyValuePair.Create(key, 5)), [
            new() { trigger = new("defaultCardLvUp", "1") }, new() { trigger = new("customCardLvUp", "2") }, new() { trigger = new("defaultHpPercentAdd", "50") }, new() { trigger = new("defaultMoney", "80") }]);
        Assert.Equal(["pei_jiujinPVE", "shi_panPVE", "wen_shengPVE", "qi_yePVE"], Run.CurRoleCards);
        // All start at level 5. pei_jiujin gets the 1 of defaultCardLvUp, the others the 2 of
        // customCardLvUp, and that includes lu_xiaoman, who has no place in the team, and the
        // skill huichun.
        Assert.Equal((6, 7, 7, 7), (journey.GetCardLevel("pei_jiujinPVE"), journey.GetCardLevel("shi_panPVE"), journey.GetCardLevel("lu_xiaomanPVE"), journey.GetCardLevel("huichunPVE")));
        // Half as much again is added to health but not to the maximum, so a journey may begin
        // above full health.
        Assert.Equal((80, Run.MaxHealth * 3 / 2), (Run.CurMoney, Run.CurHealth));
        Assert.Equal("jieban", Assert.Single(Run.MapEvents).CurEventKey);
    }

    /// <summary>
    /// In round 4 a second point of score adds 7, from 29 to 36. Ten points with a bonus of one
    /// half pay 87, far less than ten times as much. The bonus touches the money only, and the
    /// score is booked as it is.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 29)]
    [InlineData(2, 0, 36)]
    [InlineData(10, 0.5f, 87)]
    public void A_victory_pays_by_the_round(int score, float bonus, int money)
    {
        (Run.Round, Run.moneyBonus) = (4, bonus);
        journey.Win(new(), score);
        Assert.Equal((money, score), (Run.CurMoney, Run.GameScore));
    }

    [Fact]
    public void Wounds_cost_health_and_what_it_cant_pay_is_carried_until_it_can()
    {
        (Run.RoleCards["shi_panPVE"], Run.CurRoleCards) = (8, ["shi_panPVE"]);
        // The hero lacks 50 of 200 and there are only 30 to pay with. All 30 go into healing, 150
        // + 30 = 180, and health drops to 0.
        End(soul: 30, hp: 150);
        Assert.Equal((0, 180), (Run.CurHealth, Run.RoleCardHp["shi_panPVE"]));
        // The wound that stayed goes into the next battle as the hero's starting life.
        Assert.Equal(180, journey.CreateTeam(1).Roles[0].ValueDict["ForceSetHP"]);
        // Now 20 are lacking and 100 are there, so 80 remain and the entry disappears. A hero
        // without an entry is unhurt.
        End(soul: 100, hp: 180);
        Assert.Equal(80, Run.CurHealth);
        Assert.Empty(Run.RoleCardHp);
        // An efficiency of 1 doubles what each point heals: the 50 lacking cost 25, and 75 remain.
        Run.RoleCustomParameter["shi_panPVE"] = ["魂值转化效率#1"];
        End(soul: 100, hp: 150);
        Assert.Equal(75, Run.CurHealth);

        // Team 0 is the player's. The 7 of team 1 must have no effect on the result.
        void End(int soul, int hp) => journey.UpdateRoguelikeHp(new()
        {
            TeamInfoDic = { [0] = new() { Soul = soul }, [1] = new() { Id = 1, Soul = 7 } },
            RoleInfoDic = { [3] = new() { Key = "shi_panPVE", Hp = hp, MaxHp = 200 } },
        });
    }

    [Fact]
    public void The_team_fights_with_all_that_the_journey_has_given_it()
    {
        (Run.RoleCards["shi_panPVE"], Run.CurRoleCards, Run.Round, Run.rogueLikeHardLevel) = (8, ["shi_panPVE"], 3, 2);
        Run.SkillCards = new() { ["huichunPVE"] = 3, ["poluPVE"] = 4 };
        Run.CurSkillCards = [.. Run.SkillCards.Keys];
        Run.Treasures = ["投石筒", "失传秘籍"];
        Run.TeamCustomParameter = ["teamAllDamageUp#0.05", "teamAllDamageUp#0.1"];
        Run.RoleCustomParameter["shi_panPVE"] = ["atkspeed_p#1", "maxhp#1500"];
        var (team, row) = (journey.CreateTeam(playerLevel: 9), ConfigTable.Get<BattleRoleBean>("shi_panPVE")!);
        // The row's values at level 8, the level of the card, are the measure for what the gifts
        // add.
        var plain = row.GetValueDict(8);
        Assert.Equal(plain["maxhp"] + 1500, team.Roles[0].ValueDict["maxhp"]);
        // Twice the speed means half the time between attacks. The tolerance allows for rounding.
        Assert.Equal(plain["atk_dur"] / 2, team.Roles[0].ValueDict["atk_dur"], 0.01);
        // Gifts of the same name to the team add up, 0.05 + 0.1, where for a hero a later one
        // replaces the earlier.
        Assert.Equal(0.15, team.ValueDict["teamAllDamageUp"], 0.001);
        // One skill is five levels better, and so are the stones: (1 + 3 + 4 + 5) / 2.
        Assert.Equal(12, team.Cards.Take(2).Sum(card => card.Level));
        // The stones come after the two skills, five of the same card. Half of 13 is 6.5 and comes
        // out as 7.
        Assert.Equal(Enumerable.Repeat(("投石攻击2PVE", 7), 5), team.Cards.Skip(2).Select(card => (card.CardKey!, card.Level)));
        Assert.Equal("Round#3,DefaultLv#10,", journey.BattleParameters);
    }

    /// <summary>
    /// A candidate is an event, with a condition after "#" if it has one. One whose condition fails
    /// is passed over unless the least number, or an otherwise empty map, calls for it. An event
    /// left from before takes one of the places and stands behind the new ones. An unknown event is
    /// passed over with a complaint.
    /// </summary>
    [Theory]
    [InlineData("daofei#probability:0\nqiaotou#probability:0", 0, 4, "daofei")]           // a journey must go on
    [InlineData("daofei#probability:0\nqiaotou#probability:0", 2, 4, "daofei qiaotou")]   // too few to choose from
    [InlineData("nobody\ndaofei\nqiaotou\nyelang", 1, 2, "daofei qiaotou")]
    [InlineData("daofei#role:qi_yePVE\nqiaotou#!role:qi_yePVE", 0, 4, "qiaotou")]
    [InlineData("", 0, 4, "jietan", "jietan")]
    [InlineData("jietan\ndaofei\nqiaotou", 1, 2, "daofei jietan", "jietan")]             // what was left counts, and comes once
    public void Rounds_lay_out_what_may_happen(string candidates, int least, int most, string expected, string? left = null)
    {
        (Run.Round, journey.Rounds[1]) = (2, new() { round = "2", mineventcount = least, maxeventcount = most, eventInfo = candidates });
        // This stands in for an earlier round that left an event behind; otherwise nothing is
        // carried over.
        Run.LastMapEvents = left is null ? [] : [new(left, 3, 1, 3, 0)];
        journey.RefreshEvents();
        Assert.Equal(expected, string.Join(' ', Run.MapEvents.Select(placed => placed.CurEventKey)));
        Assert.Equal(candidates.Contains("nobody") ? 1 : 0, journey.Complaints.Count);
    }

    [Fact]
    public void Nobody_meets_again_at_once_what_he_has_just_left_behind()
    {
        (Run.Round, journey.Rounds[1]) = (2, new() { round = "2", mineventcount = 2, maxeventcount = 4, eventInfo = "daofei\nqiaotou\njietan" });
        // daofei was the last event chosen, so it is missing although four places are free. The
        // other two are enough for the least number, so nothing forces it back.
        Run.ChooseHistory = [new("daofei", 1, 1, 2, 0)];
        journey.RefreshEvents();
        Assert.Equal(["qiaotou", "jietan"], Run.MapEvents.Select(placed => placed.CurEventKey));
    }

    [Fact]
    public void What_lies_on_the_map_waits_while_somebody_bars_the_way()
    {
        // yizhan and jietan differ in their fourth value, 9 and 1, and only yizhan is carried on.
        Run.MapEvents = [new("daofei", 1, 1, 9, 0), new("yizhan", 2, 1, 9, 0), new("jietan", 3, 1, 1, 0)];
        journey.UpdateRoguelikeData(Run.MapEvents[0]);
        // The second map doesn't hold yizhan any more. It must still be waiting after this event,
        // so what was left earlier is kept and not replaced.
        Run.MapEvents = [new("heifan_qi", 4, 2, 9, 0)];
        journey.UpdateRoguelikeData(Run.MapEvents[0]);
        Assert.Equal("yizhan", Assert.Single(Run.LastMapEvents).CurEventKey);
    }

    /// <summary>In percent. Who has more than full health keeps it, and gets no more.</summary>
    [Theory]
    [InlineData(50, 0.04f, 54)]
    [InlineData(98, 0.04f, 100)]
    [InlineData(20, 1, 100)]
    [InlineData(130, 1, 130)]
    public void Each_round_heals_up_to_full_health(int health, float rate, int after)
    {
        (Run.CurHealth, Run.MaxHealth, Run.roundRecoverRate) = (health, 100, rate);
        // The rate is a share of the maximum, not of the present health: 50 + 4 = 54.
        journey.ExecuteEffect();
        Assert.Equal(after, Run.CurHealth);
    }

    [Fact]
    public void Nobody_is_offered_a_rest_beside_a_better_remedy()
    {
        var offers = Enumerable.Range(0, 60).Select(_ => journey.DrawRewards(3, "common").ConvertAll(item => item.Key)).ToList();
        // NotEqual on two truths means exactly one holds: an offer has a rest, or at least one of
        // the better remedies, never both and never neither.
        Assert.All(offers, offer => Assert.NotEqual(offer.Contains("yangshen") || offer.Contains("xuming"), offer.Contains("recover")));
        // Both kinds must turn up among the 60 offers, or the check above would have seen only one
        // side.
        Assert.Equal(2, offers.Select(offer => offer.Contains("recover")).Distinct().Count());
    }

    /// <summary>
    /// Eight goods and three treasures are asked for, but the kind of shop decides: some stop at
    /// three goods, only two kinds have treasures, and "super" lays out five of them.
    /// </summary>
    [Theory]
    [InlineData("roleLvUpCards", 8, 0)]
    [InlineData("low", 3, 0)]
    [InlineData("roleJoin", 3, 0)]
    [InlineData("super", 3, 5)]
    [InlineData("all", 8, 3)]
    public void Shops_deal_in_what_they_are_called_after(string kind, int goods, int treasures)
    {
        foreach (var hero in (string[])["shi_panPVE", "wen_shengPVE", "qi_yePVE", "yan_zhuPVE"])
            journey.AddRoleCard(hero, 8);
        // The discount is a factor on the price, so 0 makes everything free, which is checked
        // below.
        Run.shopDiscount = 0;
        var offered = journey.GenerateShopItems(kind, 8);
        Assert.Equal((goods, treasures), (offered.Count, journey.GenerateShopItemsTreasures(kind, 3).Count));
        Assert.All(offered, offer => Assert.Equal(0, offer.Value));
        // In the "super" and "roleJoin" shops all goods carry the shop's name as a tag. In the
        // others none does, and "all" is left out of the comparison.
        Assert.All(offered.Keys, item => Assert.Equal(kind is "super" or "roleJoin", kind != "all" && item.GetBean()!.tag!.Contains(kind)));
        Assert.All(offered.Keys.Where(item => item.GetBean()!.tag!.Contains("roleJoin") && item.GetBean()!.level != "1"), item => Assert.Equal(8, item.Level));
    }

    [Fact]
    public void A_thing_is_offered_one_level_better_than_it_is_held_up_to_its_last()
    {
        // The same instance is received four times. Each time the level offered next rises by one,
        // from 1 to 4, and after the fourth there is nothing better to offer.
        var held = RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance("ruiqi", 1);
        for (var level = 1; level <= 4; level++)
        {
            Assert.True(journey.IsItemAvailable("ruiqi"));
            Assert.Equal(level, journey.OfferedLevel(held.GetBean()!));
            journey.Receive(held);
        }
        Assert.False(journey.IsItemAvailable("ruiqi"));
        // Receiving it again raised the one entry and added no others.
        Assert.Single(Run.Items);
    }
}

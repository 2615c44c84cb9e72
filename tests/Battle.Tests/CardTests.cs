using System.Globalization;
using System.Text.RegularExpressions;

namespace Battle.Tests;

public class CardTests
{
    private readonly Arena arena = new();

    private SPvpBattleServerAgent Player => new(arena.Task);

    [Fact]
    public void A_hero_enters_by_his_card_and_on_a_full_field_the_nearest_leaves()
    {
        arena.Role(arena.Right, 8, hp: 10000000);
        string[] heroes = ["shi_pan", "qi_ye", "wen_sheng", "yan_zhu"];
        var roles = heroes.Select(hero => BattleLogic.CreateRoleCard(arena.Battle, hero, 10, arena.Left)).ToArray();
        for (var i = 0; i < heroes.Length; i++)
        {
            arena.Left.NuqiSystem.CurNuqi = 10;
            var card = arena.Left.CardSystem.DartHandPile[i];
            Player.TryPlayCard(0, roles[i].Id, card.Id.Text());
            Assert.Contains("DoShowPointIndicator", arena.Calls());
            Player.ConfirmCardTargetPos(0, roles[i].Id, $"{card.Id}#({-4 + i * 3},0)");
            Assert.Equal(10 - card.OriginalCost, arena.Left.NuqiSystem.CurNuqi);
            // Again at once: it is on its way already.
            Player.ConfirmCardTargetPos(0, roles[i].Id, $"{card.Id}#(0,0)");
            Assert.Equal(10 - card.OriginalCost, arena.Left.NuqiSystem.CurNuqi);
            arena.Wait(1);
            Assert.True(roles[i].Stat.IsFighting);
        }
        Assert.Equal(3, arena.Left.FightingHeroCount);
        var left = Assert.Single(roles, role => role.Stat.IsOnBench);
        Assert.Equal(arena.Left.BenchPosition[Array.IndexOf(roles, left)], left.Transform.PositionVec3);
    }

    [Fact]
    public void Three_fight_at_most_however_quickly_they_follow_each_other()
    {
        arena.Role(arena.Right, 8, hp: 10000000);
        foreach (var x in (float[])[-6, -3])
            BattleLogic.CreateRole(arena.Battle, "shi_pan", 10, arena.Left, x, 0, true);
        foreach (var hero in (string[])["wen_sheng", "yan_zhu"])
        {
            var role = BattleLogic.CreateRoleCard(arena.Battle, hero, 10, arena.Left);
            Player.ConfirmCardTargetPos(0, role.Id, $"{arena.Left.CardSystem.DartHandPile.Find(card => card.BindRole == role)!.Id}#(0,0)");
        }
        arena.Wait(2);
        Assert.Equal(3, arena.Left.FightingHeroCount);
    }

    [Fact]
    public void A_card_for_who_is_not_in_the_fight_stays_in_the_hand()
    {
        var role = BattleLogic.CreateRoleCard(arena.Battle, "qi_ye", 10, arena.Right);
        var card = BattleLogic.CreateFuncCard(arena.Battle, "zhanjiang", 10, arena.Left)!;
        arena.Left.CardSystem.FirstDrawCard();
        Player.ConfirmCardTargetRole(0, -1, $"{card.Id}#{role.Id}");
        Assert.Equal(CardState.OnHand, card.State);
    }

    [Fact]
    public void Who_would_have_to_leave_is_shown_each_time_a_card_is_picked_up()
    {
        foreach (var x in (float[])[-6, -3, 0])
            BattleLogic.CreateRole(arena.Battle, "shi_pan", 10, arena.Left, x, 0, true);
        var role = BattleLogic.CreateRoleCard(arena.Battle, "qi_ye", 10, arena.Left);
        var card = arena.Left.CardSystem.DartHandPile.Find(card => card.BindRole == role)!;
        arena.Left.NuqiSystem.CurNuqi = 10;
        for (var i = 0; i < 2; i++)
        {
            Player.TryPlayCard(0, role.Id, card.Id.Text());
            arena.Calls();
            foreach (var place in (string[])["(0, 0)", "(0.5, 0)", "(-3, 0)"])
                Player.PreviewCardTargetPoint(0, role.Id, $"{card.Id}#{place}");
            Assert.Equal(["DoShowPreviewArrow", "DoHidePreviewArrow", "DoShowPreviewArrow"], arena.Calls().Where(call => call.Contains("Arrow", StringComparison.Ordinal)));
            Player.CancelPlayCard(0, role.Id, "");
        }
    }

    [Fact]
    public void A_skill_card_goes_from_the_deck_to_its_effect_and_comes_back()
    {
        var (mate, enemy) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        foreach (var key in (string[])["gunshi", "dengmi"])
            BattleLogic.CreateFuncCard(arena.Battle, key, 10, arena.Left);
        var cards = arena.Left.CardSystem;
        cards.FirstDrawCard();
        var (area, once) = (cards.HandPile.Find(card => card.BindKey == "gunshi")!, cards.HandPile.Find(card => card.BindKey == "dengmi")!);

        Player.ConfirmCardTargetPos(0, -1, $"{area.Id}#(3,0)");
        Assert.Equal(CardState.InExecutingQueue, area.State);
        arena.Wait(3);
        Assert.True(enemy.Stat.Hp < 1000);
        Assert.Equal(1000, mate.Stat.Hp);

        arena.Left.NuqiSystem.CurNuqi = 10;
        Player.TryPlayCard(0, -1, once.Id.Text());
        arena.Wait(3);
        Assert.Equal(CardState.Cost, once.State);
        Assert.Equal(CardState.OnHand, area.State);
    }

    [Fact]
    public void Rage_pays_and_a_role_that_cannot_act_keeps_its_ultimate()
    {
        var role = BattleLogic.CreateRole(arena.Battle, "shi_pan", 10, arena.Left, 0, 0, true);
        arena.Role(arena.Right, 6, hp: 100000);
        arena.Left.CardSystem.FirstDrawCard();
        var card = Assert.IsType<AoyiCardInstance>(Assert.Single(arena.Left.CardSystem.HandPile));
        arena.Left.NuqiSystem.CurNuqi = card.Cost - 1;
        Player.ConfirmCardTargetPos(0, role.Id, $"{card.Id}#(0,0)");
        Assert.Equal(CardState.OnHand, card.State);

        arena.Left.NuqiSystem.CurNuqi = 10;
        role.Buff.AddBuff("晕眩", 0.5f, 1, 1, role, true);
        arena.Wait(0.02f);
        Player.ConfirmCardTargetPos(0, role.Id, $"{card.Id}#(0,0)");
        Assert.Equal(CardState.OnHand, card.State);
        arena.Calls();
        Player.TryPlayCard(0, role.Id, card.Id.Text());
        Assert.Equal(["DoHideIndicator"], arena.Calls());
        arena.Wait(0.6f);
        Player.ConfirmCardTargetPos(0, role.Id, $"{card.Id}#(0,0)");
        arena.Wait(1);
        Assert.Contains("DoRoleShowExecutingAction", arena.Calls());
        Assert.True(role.Skill.Aoyi[0]!.CDTimer > 0 || role.Skill.Aoyi[0]!.CD == 0);
    }

    [Theory]
    [InlineData(100000, true)]
    [InlineData(0, false)]
    public void The_dead_come_back_if_there_are_souls_for_it(int souls, bool returns)
    {
        var role = BattleLogic.CreateRole(arena.Battle, "shi_pan", 10, arena.Left, 0, 0, true);
        arena.Role(arena.Left, -3);
        var enemy = arena.Role(arena.Right, 3);
        arena.Left.SoulSystem.ForceSetSoul(souls, souls);
        role.Stat.BeHit(enemy, default, int.MaxValue, 1, true, false, false);
        Assert.Equal((true, returns), (role.Stat.IsDead, role.Stat.CanRevive));
        Assert.Equal(returns, arena.Left.CardSystem.DartHandPile.Exists(card => card.BindRole == role));
        arena.Wait(8);
        Assert.Equal(returns, role.Stat.IsOnBench);
        Assert.Equal(returns, arena.Left.AliveRoleList.Contains(role));
        if (returns)
            Assert.Equal(0, arena.Left.SoulSystem.FreezingSoul, 0.5f);
    }

    [Fact]
    public void Whoever_falls_after_another_comes_back_too()
    {
        var enemy = arena.Role(arena.Right, 6, hp: 100_000);
        arena.Role(arena.Left, -6, hp: 100_000);
        var fallen = new[] { "shi_pan", "mo_zhezhi", "yan_zhu" }
            .Select((key, i) => BattleLogic.CreateRole(arena.Battle, key, 11, arena.Left, 0, i, true)).ToArray();
        arena.Left.SoulSystem.ForceSetSoul(100000, 100000);
        foreach (var role in fallen)
        {
            role.Stat.BeHit(enemy, default, int.MaxValue, 1, true, false, false);
            arena.Wait(1.3f);
        }
        arena.Wait(8);
        Assert.All(fallen, static role => Assert.True(role.Stat.IsOnBench));
    }

    [Fact]
    public void A_fight_is_over_when_nobody_can_stand_up_again()
    {
        var enemy = arena.Role(arena.Right, 3);
        var role = BattleLogic.CreateRole(arena.Battle, "shi_pan", 10, arena.Left, 0, 0, true);
        arena.Left.SoulSystem.ForceSetSoul(1000, 1000);
        arena.Wait(3.5f);
        Assert.Equal(-1, arena.Task.WinTeamId);
        role.Stat.BeHit(enemy, default, int.MaxValue, 1, true, false, false);
        arena.Wait(1.5f);
        Assert.Equal(1, arena.Task.WinTeamId);
    }

    /// <summary>A journey can begin with more than full health.</summary>
    [Theory]
    [InlineData(150, -10, 140)]
    [InlineData(150, 10, 150)]
    [InlineData(95, 10, 100)]
    [InlineData(5, -10, 0)]
    public void Souls_beyond_the_full_store_are_lost_only_as_they_are_used(int souls, int change, int left)
    {
        arena.Left.SoulSystem.ForceSetSoul(100, souls);
        arena.Left.SoulSystem.AddSoul(change);
        Assert.Equal(left, arena.Left.SoulSystem.Soul);
    }

    [Theory]
    [InlineData("huichun", "weak")]
    [InlineData("huxin", "weak")]
    [InlineData("jifeng", "strong")]
    [InlineData("mingjin", "weak")]
    public void A_team_that_plays_by_itself_helps_those_who_fight(string key, string helped)
    {
        BattleLogic.CreateRoleCard(arena.Battle, "shi_pan", 10, arena.Left);
        arena.Role(arena.Left, -1, key: "strong", attributes: ("dps", 100));
        arena.Role(arena.Left, 1, key: "weak").Stat.Hp = 100;
        var card = BattleLogic.CreateFuncCard(arena.Battle, key, 10, arena.Left)!;
        card.State = CardState.OnHand;
        Assert.True(card.AiThinking(out var cast) > 0);
        Assert.Equal(helped, cast.TargetRole!.Key);
    }

    [Fact]
    public void Each_level_makes_a_card_do_more()
    {
        var numbers = ConfigTable.Get<BattleCustomDataBean>("ka")!;
        var levels = ConfigTable.GetAll<GamecardUpgrade>().Select(static row => row.level).Order().ToList();
        foreach (var card in ConfigTable.GetAll<Gamecard>().Where(static card => card.Type == GameCardType.SKILL))
        {
            var scripts = BattleAssetLoader.Get<CardAsset>(card.key!)!.CastCmds;
            foreach (Match skill in Regex.Matches(scripts, @"SkillId: (\w+)"))
            {
                var asset = BattleAssetLoader.Get<SkillAsset>(skill.Groups[1].Value)!;
                scripts += asset.CastCmds + asset.HitEnemyCmds + asset.HitFriendCmds;
            }
            foreach (Match buff in Regex.Matches(scripts, @"Buff: (\w+)"))
                scripts += BattleAssetLoader.Get<BuffAsset>(buff.Groups[1].Value)!.TriggerCmds;
            var growing = Regex.Matches(scripts, @"custom_var:ka#(\w+)").Select(static match => match.Groups[1].Value).Distinct().ToList();
            Assert.True(growing.Count > 0, $"{card.showname} stays as it is");
            Assert.All(growing, name =>
            {
                var values = levels.ConvertAll(level => float.Parse(BattleConvertor.ConvertDataTemplateVar(numbers, level, numbers.GetDefineVar(name)!.Val!), CultureInfo.InvariantCulture));
                Assert.Equal(values.Distinct().Order(), values);
            });
        }
    }
}

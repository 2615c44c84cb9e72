using K7.ServerAPI;
using KXFrameWork.ConfigTable;
using RV58.Bean;
using RV58.Roguelike;
using RV58.Server.Shared;

namespace QinglanValley.Tests;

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
        Assert.Equal("等级:8", panel.m_PropertySubPanel.m_LevelText.Text);
        game.Tap(panel.m_SkillToggle);
        Assert.Equal("暂无功法", game.LastToast);
        Assert.True(panel.m_RoleToggle.IsOn && panel.m_PropertySubPanel.IsActive);
    }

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
        var more = share * hero.MaxHp * (1 + RV58.Bean.PlayerUpgrade.GetPVERateByLevel(player.Level) / 100) + number;
        var text = RolePropertySubPanel.GetRoguelikePropertyText(hero, new() { RoleCustomParameter = { ["shi_pan"] = [gift] } });
        Assert.Contains($"<color=#33ff33>{Math.Floor(more)}</color>", text.Split('\n').Single(found => found.StartsWith(line + "：", StringComparison.Ordinal)), StringComparison.Ordinal);
        Assert.DoesNotContain(line == "魂值转化效率" ? "护盾" : "魂值", text, StringComparison.Ordinal);
    }

    [Fact]
    public void Whatever_a_journey_gives_a_hero_is_seen_in_his_window()
    {
        game.NewPlayer();
        var gifts = ConfigTable.GetAll<RoguelikeShopItemBean>().Where(row => row.tag == "super").ToList();
        Assert.NotEmpty(gifts);
        foreach (var gift in gifts)
        {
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
        public void Complain(string text) => Assert.Fail(text);
    }

    private void Begin(FakeRoguelikeRuntimeData run)
    {
        var player = game.NewPlayer();
        const string record = "yuchi";
        var api = GameHostApiCtrl.Current!;
        game.World.Complete(api.SetKeyValues("hint_cards", "1"));
        game.World.Complete(api.UnlockAllInfiniteTowerForTest());
        game.World.Complete(api.UnlockRecord(record));
        game.World.Complete(api.SaveRoguelikeRuntimeData(record, KXJsonFacade.ToJson(run)!));
        Assert.Equal(record, player.RoguelikeData.CurrentRecordKey);
    }
}

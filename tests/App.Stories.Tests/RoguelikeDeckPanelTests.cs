using RV58.Roguelike;

namespace QinglanValley.Tests;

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
        Assert.Equal(["7", "4"], Rows(panel).Select(row => row.m_LevelText.Text));

        game.Tap(Rows(panel)[0].m_UpButton);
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

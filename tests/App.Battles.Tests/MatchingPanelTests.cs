/*
 * Checks that the waiting panel shows the ranked formation slot by slot and gives way to the deck
 * panel.
 */
namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class MatchingPanelTests(WholeGame game)
{
    [Fact]
    public void Who_waits_sees_his_formation_and_may_change_it()
    {
        var player = game.NewPlayer();
        // Two real cards and an unknown key: slots 0 and 1 are filled, 2 and 3 must look empty.
        player.SetDeckRoleCards(player.SelectedRankTeamIndex, [.. player.GetDeckRoleCards(0).Take(2), "nobody"]);
        var panel = game.Open<MatchingPanel>();
        Assert.Equal([false, false, true, true], panel.m_RoleCardList.Select(slot => slot.m_Empty.Active));
        game.Until(() => panel.m_RankScore.Text == "当前论剑分\n1500");
        game.Tap(panel.m_BuildButton);
        game.Until(game.IsOpen<DeckPanel>);
        Assert.False(game.IsOpen<MatchingPanel>());
        Assert.Empty(game.Errors);
    }
}

/*
 * Drives the SelectPanel that UITools.ShowSelect opens for a list and a callback. The tests watch
 * what the callback receives: the last tapped item, once and only after confirming, and nothing at
 * all from a list that a later call has replaced.
 */
using K7.ServerAPI;

namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class SelectPanelTests(WholeGame game)
{
    [Fact]
    public void What_was_tapped_last_is_chosen_once()
    {
        var player = game.NewPlayer();
        foreach (var star in (int[])[3, 5, 2])
            game.World.Complete(GameHostApiCtrl.Current!.AddSynchroOrbForTest("qianlan", 1, star));
        var chosen = new List<int>();
        UITools.ShowSelect(player.SynchroOrbs, orb => chosen.Add(orb.Star));
        game.Wait(0.3f);
        var panel = game.Window<SelectPanel>();
        var items = panel.m_ItemContainer.Owner.AllBelow<SynchroOrbItemUI>();
        // Added as 3, 5 and 2, the orbs are shown with the most stars first.
        Assert.Equal(["★★★★★", "★★★", "★★"], items.Select(item => item.m_StarText.Text));

        // Nothing is chosen yet, so confirming must leave the panel open.
        game.Tap(panel.m_ConfirmButton);
        Assert.True(game.IsOpen<SelectPanel>());
        game.Tap(items[0]);
        Assert.Contains("卡片加成:\n", panel.m_DescText.Text);
        game.Tap(items[1]);
        Assert.Equal([false, true, false], items.Select(item => item.m_SelectObj.Active));
        game.Tap(panel.m_ConfirmButton);
        // items[1] has three stars; the five of the first tap must not be reported.
        Assert.Equal([3], chosen);
        Assert.False(game.IsOpen<SelectPanel>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_earlier_question_is_forgotten()
    {
        var player = game.NewPlayer();
        UITools.ShowSelect(player.Heroes, _ => Assert.Fail("Nobody asked for this any more"));
        var panel = game.Open<SelectPanel>();
        game.Tap(panel.m_ItemContainer.Owner.AllBelow<CardItemUINew>()[0]);
        // The new player has no equipment, so this list is empty, and the hero tapped before must
        // not count for it.
        UITools.ShowSelect(player.Equipments, _ => Assert.Fail("There is nothing to choose"));
        game.Wait(0.1f);
        game.Tap(panel.m_ConfirmButton);
        Assert.True(game.IsOpen<SelectPanel>());
        Assert.False(panel.m_InfoContainer.Owner.Active);
        game.Tap(panel.m_BackButton);
        Assert.False(game.IsOpen<SelectPanel>());
        Assert.Empty(game.Errors);
    }
}

using Engine;
using K7.ServerAPI;
using RV58.Server.Shared;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class PrayPanelTests(WholeGame game)
{
    [Fact]
    public void Each_prayer_takes_an_orb_and_then_gold()
    {
        var player = game.NewPlayer();
        var prayer = Open();
        Assert.Equal((2, 300), (player.GetItemCount(PrayPanel.Orb), player.Gold));
        for (var orbs = 1; orbs >= 0; orbs--)
        {
            Pray(player, prayer);
            Assert.Equal((orbs, $"{orbs}"), (player.GetItemCount(PrayPanel.Orb), prayer.OrbText.Text));
        }

        // The last gold buys one more.
        game.Tap(prayer.m_TenPrayButton);
        game.Until(() => game.Question is not null);
        game.Answer(confirm: false);
        game.Until(() => !game.IsOpen<ConnectingPanel>());
        Assert.Equal(300, player.Gold);
        Pray(player, prayer, () =>
        {
            game.Until(() => game.Question is not null);
            game.Answer(confirm: true);
            game.Until(game.IsOpen<ShowBonusPanel>);
            game.Wait(0.3f);
            game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        });
        Assert.Equal((0, 0), (player.GetItemCount(PrayPanel.Orb), player.Gold));

        game.Tap(prayer.m_TenPrayButton);
        game.Until(() => game.LastToast == "无法祈福");
        Assert.Null(game.Question);

        game.Tap(prayer.m_CloseResultButton);
        Assert.False(prayer.m_ResultPanel.Active);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_orb_stays_when_all_windows_close_before_the_prayer()
    {
        var player = game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.AddItemForTest(PrayPanel.Orb, -2));
        game.Tap(Open().m_TenPrayButton);
        game.Until(() => game.Question is not null);
        game.Answer(confirm: true);
        game.Until(game.IsOpen<ShowBonusPanel>);
        UIManager.Instance.CloseAllWindows();
        game.Wait(1);
        Assert.False(game.IsOpen<EffectLoadingPanel>());
        Assert.Equal(1, player.GetItemCount(PrayPanel.Orb));
        Assert.Empty(game.Errors);
    }

    private PrayPanel Open()
    {
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_pray", "1"));
        return game.Open<PrayPanel>();
    }

    /// <summary>Ten cards come, and those are marked that the player couldn't play before.</summary>
    private void Pray(GameData player, PrayPanel prayer, Action? pay = null)
    {
        var known = player.Heroes.Select(hero => hero.Key).Concat(player.Skills.Select(skill => skill.Key)).ToHashSet();
        var copies = player.GameCards.Sum(card => card.Count);
        game.Tap(prayer.m_TenPrayButton);
        pay?.Invoke();
        game.Until(() => !game.IsOpen<ConnectingPanel>());
        game.Wait(3);
        Assert.Equal(copies + 10, player.GameCards.Sum(card => card.Count));
        var unlocked = player.Heroes.Select(hero => hero.Key).Concat(player.Skills.Select(skill => skill.Key)).Except(known)
            .Select(key => RV58.Bean.Gamecard.GetCard(key)!.showname).Order();
        var slots = prayer.m_ResultContainer.Children.ToArray().Select(slot => slot.Owner).ToList();
        Assert.All(slots, slot => Assert.True(slot.Active));
        Assert.Equal(unlocked, slots.Where(slot => slot.Find("New")!.Active).Select(slot => slot.Find("TextName")!.Get<Label>()!.Text).Distinct().Order());
    }
}

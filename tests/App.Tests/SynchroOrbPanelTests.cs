/*
 * Tests the orb panel: raising an orb by using up others, which orbs may be used up, the limit of
 * five for ranked battles, and the message for a card that the player lacks. Each test gives a new
 * player a list of orbs, opens the panel with one of them chosen, and then taps its buttons. Orbs
 * are addressed by their index in the player's list, and found on screen by their UUID.
 */
using Engine;
using K7.ServerAPI;
using RV58.Bean;
using RV58.Server.Shared;

namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class SynchroOrbPanelTests(WholeGame game)
{
    private static GameHostApi Api => GameHostApiCtrl.Current!;

    /// <summary>
    /// The tests count on the orbs standing in the player's list in the order of the gifts: the
    /// first gift is SynchroOrbs[0].
    /// </summary>
    private GameData PlayerWith(params (string Kind, int Star)[] gifts)
    {
        var player = game.NewPlayer();
        foreach (var (kind, star) in gifts)
            game.World.Complete(Api.AddSynchroOrbForTest(kind, 1, star));
        game.World.Complete(Api.TestAddMoney());
        // He has heard the advice for newcomers.
        game.World.Complete(Api.SetKeyValues("hint_orb", "1"));
        return player;
    }

    private SynchroOrbPanel Choose(SynchroOrbInstance orb)
    {
        var panel = game.Open<SynchroOrbPanel>();
        game.Tap(Item(panel.m_OrbMainRoot.Transform, orb));
        game.Wait(0.6f);
        return panel;
    }

    /// <summary>
    /// List entries carry the UUID of their orb as object name. Single throws if the orb isn't
    /// shown or is shown twice.
    /// </summary>
    private static Button Item(Transform list, SynchroOrbInstance orb) => list.Children.Single(item => item.Owner.Name == orb.UUID).Owner.Get<Button>()!;

    [Fact]
    public void An_orb_grows_and_makes_more_cards_stronger()
    {
        var player = PlayerWith(("bairen", 3), ("bairen", 5), ("tanlang", 5));
        var target = player.SynchroOrbs[0];
        var money = player.Money;
        var panel = Choose(target);
        // A filled slot gives its index and an unfilled one "empty", so "0" and "1" mean that both
        // slots of the new orb hold cards.
        Assert.Equal(["0", "1"], panel.m_AmplifyCardsRoot.Take(2).Select((slot, i) => slot.m_Empty.Active ? "empty" : $"{i}"));
        Assert.Equal(["4级解锁", "8级解锁", "不可解锁", "不可解锁"], panel.m_AmplifyCardsRoot.Skip(2).Select(slot => slot.m_EmptyText.Text));

        game.Tap(panel.m_UpgradeButton);
        // Nothing has been picked to be used up yet, so there is nothing to confirm.
        Assert.False(panel.m_UpgradeConfirmButton.Interactable);
        game.Tap(Item(panel.m_UpgradeRoot, player.SynchroOrbs[1]));
        game.Tap(Item(panel.m_UpgradeRoot, player.SynchroOrbs[2]));
        // Cuts the label before the number, so "消耗金钱：500" gives 500. It is read before confirming,
        // while the panel still shows the price of this upgrade.
        var cost = int.Parse(panel.m_UpgradeInfoText.Text["消耗金钱：".Length..], System.Globalization.CultureInfo.InvariantCulture);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);

        Assert.Equal($"升级成功！1->{target.Level}级", game.LastToast);
        // The exact level isn't fixed here, but it must be at least 4, since the third slot,
        // checked below, opens at that level.
        Assert.InRange(target.Level, 4, 8);
        Assert.Equal(money - cost, player.Money);
        // Both orbs that were picked have left the player's list.
        Assert.Equal([target], player.SynchroOrbs);
        Assert.False(panel.m_AmplifyCardsRoot[2].m_Empty.Active);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_is_used_somewhere_or_locked_is_never_used_up()
    {
        var player = PlayerWith(("bairen", 3), ("bairen", 2), ("tanlang", 4), ("qianlan", 5), ("suxue", 2));
        var orbs = player.SynchroOrbs;
        // Orbs 1 to 3 each get a different reason to be kept: carried by a formation, worn for
        // ranked battles, and locked.
        game.World.Complete(Api.EquipSynchroOrb(orbs[1].UUID!, 2));
        game.World.Complete(Api.EquipRankSynchroOrb(orbs[2].UUID!));
        game.World.Complete(Api.LockSynchroOrb(orbs[3].UUID!, true));
        var panel = Choose(orbs[0]);
        // The one that a formation carries comes first, although it is the least.
        Assert.Equal([orbs[1].UUID, orbs[0].UUID], panel.m_OrbMainRoot.Transform.Children.Select(item => item.Owner.Name));
        game.Tap(panel.m_UpgradeButton);
        // Of five orbs, index 0 is the one being raised and 1 to 3 are kept, which leaves only
        // index 4.
        Assert.Equal([orbs[4].UUID], panel.m_UpgradeRoot.Children.Select(item => item.Owner.Name));
    }

    [Fact]
    public void Five_orbs_are_for_ranked_battles()
    {
        var player = PlayerWith(("bairen", 2), ("bairen", 3), ("bairen", 4), ("bairen", 5), ("tanlang", 5), ("suxue", 3));
        // Equips indexes 1 to 4 through the host, so that the tap on orb 0 fills the fifth and
        // last place.
        for (var i = 1; i < 5; i++)
            game.World.Complete(Api.EquipRankSynchroOrb(player.SynchroOrbs[i].UUID!));
        var panel = Choose(player.SynchroOrbs[0]);
        game.Tap(panel.m_RankEquipButton);
        game.Until(() => panel.m_RankOrbTitleText.Text == "论剑契印5/5");
        Assert.Equal("卸下(论剑)", panel.m_RankEquipText.Text);

        // The main list shows one kind at a time, so the kind 素雪 has to be chosen before orb 5 can
        // be tapped.
        game.Tap(panel.m_OrbTypeRoot.Transform.Children.Single(kind => kind.Owner.Get<SynchroOrbItemUI>()!.m_LevelText.Text == "素雪").Owner.Get<Button>()!);
        game.Tap(Item(panel.m_OrbMainRoot.Transform, player.SynchroOrbs[5]));
        game.Tap(panel.m_RankEquipButton);
        game.Until(() => game.LastToast == "论剑契印最多装备5枚，先卸下一枚");
        // The refused sixth orb must not push out one of the five.
        Assert.Equal(5, player.RankSynchroOrbs.Count);

        game.Tap(Item(panel.m_RankOrbRoot, player.SynchroOrbs[0]));
        game.Tap(panel.m_RankEquipButton);
        game.Until(() => panel.m_RankOrbTitleText.Text == "论剑契印4/5");
    }

    [Fact]
    public void A_card_tells_about_itself_only_when_the_player_has_it()
    {
        var player = PlayerWith(("bairen", 5));
        var panel = Choose(player.SynchroOrbs[0]);
        // Puts a card that the player doesn't own straight into the first slot, as the test needs
        // one whatever the orb would show.
        panel.m_AmplifyCardsRoot[0].Show(Gamecard.GetAllCards().First(card => !player.HasCard(card.key!)), 1);
        game.Tap(panel.m_AmplifyCardsRoot[0].m_Card.Get<Button>()!);
        Assert.Equal("未拥有该卡牌", game.Question);
        game.Answer(confirm: true);
    }
}

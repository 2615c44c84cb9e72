/*
 * Plays the formation window of the client through taps and compares what it shows with the
 * player's own data. xUnit builds the class anew for each test, so the constructor gives each test
 * its own account, while the game itself is shared through the collection. Taps that change a
 * formation go through Press or AddFirst, which come back only when the connecting window is gone;
 * after that the texts, slots and player data can be read. Tabs and the back button are tapped
 * directly.
 */
using K7.ServerAPI;
using RV58.Server.Shared;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class DeckPanelTests
{
    private readonly WholeGame game;
    /// <summary>
    /// Eight hex digits of a new GUID follow "deck", which makes twelve characters. The name is
    /// kept because one test logs in with it a second time and has to find the same player.
    /// </summary>
    private readonly string account = $"deck{Guid.NewGuid():N}"[..12];
    private readonly GameData player;

    public DeckPanelTests(WholeGame game)
    {
        this.game = game;
        game.NewPlayer();
        // Field initialisers run before this body, so the account name is already there for LogIn.
        player = LogIn();
        // Nobody explains the window to him.
        game.World.Complete(Host.SetKeyValues("hint_deck", "1"));
    }

    private static GameHostApi Host => GameHostApiCtrl.Current!;

    [Fact]
    public void Who_cannot_leave_sees_the_formation_that_lacks_a_card()
    {
        var panel = game.Open<DeckPanel>();
        // Tapping a filled slot takes its card out, so the active formation 0 is down to three
        // roles before the test looks at tab 2.
        Press(panel.m_RoleCardList[0].m_ConfirmButton);
        game.Tap(panel.m_ToggleList[2]);
        game.Tap(panel.m_BackButton);
        // The refused exit also turns the window from tab 2 back to tab 0, where the gap is.
        Assert.Equal(("阵容角色或技能卡牌不足4张", true), (game.LastToast, panel.m_ToggleList[0].IsOn));
        Assert.Equal(3, panel.m_RoleCardList.Count(slot => slot.m_Text.Text.Length > 0));
    }

    [Fact]
    public void A_formation_is_filled_activated_and_found_again()
    {
        foreach (var card in (string[])["qi_ye", "qingxin"])
            game.World.Complete(Host.AddCardForTest(card, 1, 0));
        var panel = game.Open<DeckPanel>();
        // The tag marks the active formation, which is the first one for a new player.
        Assert.Equal([true, false], panel.m_ToggleList[..2].Select(tab => tab.Owner.Find("Tag")!.Active));
        game.Tap(panel.m_ToggleList[2]);
        // An empty formation has no average, so the text is blank and not a zero.
        Assert.Equal("", panel.m_AverageCostText.Text);

        Press(panel.m_ActivateButton);
        // Formation 2 is still empty here, so activating it is refused and the index stays at 0.
        Assert.Equal(("阵容角色或技能卡牌不足4张", 0), (game.LastToast, player.SelectedTeamIndex));
        for (var i = 0; i < 4; i++)
        {
            AddFirst(panel.m_RoleListRoot);
            AddFirst(panel.m_SkillListRoot);
        }
        var (roles, skills) = (player.GetDeckRoleCards(2), player.GetDeckSkillCards(2));
        Assert.Equal((4, 4), (roles.Length, skills.Length));
        // Slot i shows the card whose key stands at i, so the order is compared as well as the
        // names.
        Assert.Equal(roles.Select(key => player.GetGameCardByKey(key)!.showname), panel.m_RoleCardList.Select(slot => slot.m_Text.Text));

        // A fifth doesn't get in, and so the others can still leave.
        AddFirst(panel.m_RoleListRoot);
        Assert.Equal("阵容已满，请先移除一张卡牌", game.LastToast);
        Assert.Equal(roles, player.GetDeckRoleCards(2));
        Press(panel.m_RoleCardList[1].m_ConfirmButton);
        // The later cards move up: without the second of four, the old third and fourth stand at 1
        // and 2, and the last slot, index 3, is the empty one.
        Assert.Equal([roles[0], roles[2], roles[3]], player.GetDeckRoleCards(2));
        Assert.True(panel.m_RoleCardList[3].m_Empty.Active && !panel.m_RoleCardList[3].m_ConfirmButton.IsActive);
        AddFirst(panel.m_RoleListRoot);

        // The formation is back to four roles and four skills, without which this tap would only
        // bring the toast again.
        Press(panel.m_ActivateButton);
        Assert.False(panel.m_ActivateButton.IsActive);
        Press(panel.m_ActivateRankButton);
        // The ranked formation has an index of its own, so it needs its own button, and both now
        // point to 2.
        Assert.Equal((2, 2, "论剑阵容"), (player.SelectedTeamIndex, player.SelectedRankTeamIndex, panel.m_ActivateRankButton.Label!.Text));

        // Read again, because a role was removed and another added since the keys were first
        // taken.
        roles = player.GetDeckRoleCards(2);
        game.Tap(panel.m_BackButton);
        var again = LogIn();
        panel = game.Open<DeckPanel>();
        // After a new login the window opens on the active formation instead of the first tab.
        Assert.True(panel.m_ToggleList[2].IsOn);
        Assert.Equal(roles.Select(key => again.GetGameCardByKey(key)!.showname), panel.m_RoleCardList.Select(slot => slot.m_Text.Text));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Nobody_leaves_with_gaps_in_the_active_formation()
    {
        var panel = game.Open<DeckPanel>();
        // Leaves three skills in formation 0, which is enough to keep the window open until
        // AddFirst fills the gap.
        Press(panel.m_SkillCardList[0].m_ConfirmButton);
        game.Tap(panel.m_BackButton);
        Assert.True(game.IsOpen<DeckPanel>());
        AddFirst(panel.m_SkillListRoot);
        game.Tap(panel.m_BackButton);
        Assert.False(game.IsOpen<DeckPanel>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_orb_raises_the_cards_of_its_own_formation()
    {
        game.World.Complete(Host.AddSynchroOrbForTest("bairen", 30, 5));
        // First throws if no orb raises a role of formation 0, hence the thirty orbs above.
        var (roles, orb) = (player.GetDeckRoleCards(0), player.SynchroOrbs.First(orb => player.GetDeckRoleCards(0).Any(key => orb.GetAmplifyCardValue(key) > 0)));
        // The position among the keys is also the position of the slot, so it serves for both
        // below.
        var raised = Array.FindIndex(roles, key => orb.GetAmplifyCardValue(key) > 0);
        var panel = game.Open<DeckPanel>();
        Assert.False(panel.m_UnEquipButton.IsActive);

        panel.ChangeEquipOrb(orb);
        game.Until(() => panel.m_UnEquipButton.IsActive);
        Assert.Equal($"{player.GetHeroByKey(roles[raised])!.Level}+1级", panel.m_RoleCardList[raised].m_Level.Text);
        Assert.Contains("血条加成：100\n", panel.m_OrbText.Text);
        game.Tap(panel.m_AmplifyButton);
        Assert.Contains("等级+1", game.Window<HintInfoWindow>().m_Message.Text);
        game.Window<HintInfoWindow>().Close();
        game.Wait(0.3f);

        // Another formation has none, but its list tells what the cards are worth in the active one.
        game.Tap(panel.m_ToggleList[1]);
        Assert.False(panel.m_UnEquipButton.IsActive);
        Assert.Contains(panel.m_RoleListRoot.Owner.AllBelow<DeckCardItemUI>(), row => row.m_LevelText.Text.Contains("<color=green>+1</color>级"));

        game.Tap(panel.m_ToggleList[0]);
        Press(panel.m_UnEquipButton);
        Assert.Null(player.GetEquippedSynchroOrb());
        Assert.DoesNotContain("+", panel.m_RoleCardList[raised].m_Level.Text);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_card_that_rose_in_a_window_above_shows_its_new_level()
    {
        var key = player.GetDeckRoleCards(0)[0];
        game.World.Complete(Host.AddCardForTest(key, 10, 0));
        var panel = game.Open<DeckPanel>();
        var before = panel.m_RoleCardList[0].m_Level.Text;

        game.Tap(panel.m_RoleCardList[0].Get<Engine.Button>()!);
        // The level rises through the host and not through the window on top, so the formation
        // window has to pick it up when it is visible again.
        game.World.Complete(Host.LevelUpGameCard(key));
        game.Window<RolePanel>().Close();
        game.Until(() => panel.Visible);
        Assert.Equal(("1级", "2级"), (before, panel.m_RoleCardList[0].m_Level.Text));
        Assert.Empty(game.Errors);
    }

    private GameData LogIn() => game.World.Complete(QuickLogin.Enter(account, "secret", account));

    private void AddFirst(Engine.Transform list)
    {
        // Rows come in one after another.
        game.Wait(0.3f);
        Press(list.Owner.AllBelow<DeckCardItemUI>()[0].m_UpButton);
    }

    /// <summary>Until the host has answered, too.</summary>
    private void Press(Engine.Button button)
    {
        game.Tap(button);
        // Ends at once if the tap opened no connecting window, so Press also suits taps that are
        // refused on the spot.
        game.Until(() => !game.IsOpen<ConnectingPanel>());
    }
}

/*
 * Plays the game from the title on through its real windows: registering, the lobby and its
 * panels, the first floor of the tower, and an evening of errands cut off by a hard end. The tests
 * tap buttons and then wait for a window, a toast or a change in the host's data, since answers
 * come later than taps. First visits start scripts that cover the screen; ReadOn taps through
 * them, IsQuiet tells when none is left, and Hear joins both with the mark that the visit leaves.
 * Known turns a player's data into text, so that it can be compared before and after a restart.
 */
using Engine;
using K7.BattleGUI;
using K7.ServerAPI;
using K7Engine.Runtime;
using K7Engine.Runtime.Event;
using KXFrameWork.Rpc;
using RV58;
using RV58.Bean;
using RV58.Server.Shared;

namespace App.Stories.Tests;

/// <summary>What a player does, from the first click on.</summary>
[Collection(WholeGame.Tests)]
public sealed class RoadTests(WholeGame game)
{
    [Fact]
    public void The_first_floor_is_won_and_the_way_goes_on()
    {
        game.Begin();
        var player = game.NewPlayer();
        // The event takes the place of filling in the login form, so the player has to exist
        // before it is sent.
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        // The valley tells its story, and so does the way up.
        game.Until(() => ReadOn() && player.GetMark("hint_lobby") is not null && IsQuiet(), mostSeconds: 300);
        game.Tap(game.Window<MainPanel>().m_InfiniteTowerButton);
        game.Until(() => ReadOn() && player.GetMark("hint_main") is not null && IsQuiet(), mostSeconds: 300);

        game.Tap(game.Window<InfiniteTowerPanel>().m_BattleDetailWidget.m_StartBattleButton);
        Assert.True(game.Within(20, () => BattleView.I?.IsBattling() == true), $"No battle began: {string.Join("\n", game.Errors)}");
        Assert.IsType<BattleProcedure>(ProcedureComponent.Instance.CurrentProcedure);
        // The battle can be running while a loading or connecting window still lies over it, so
        // these must go before the screen is used.
        Assert.True(game.Within(10, () => !game.IsOpen<LoadingPanelUI>() && !game.IsOpen<ConnectingPanel>()));
        var screen = BattleView.I!;
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        screen.SetTimeScale(4, true);
        Assert.True(game.Within(90, () => screen.WinTeamId >= 0), "Nobody won");
        // Here the outcome matters: the way up goes on after a win by team 0, and the floor index
        // checked below rises to 2.
        Assert.Equal(0, screen.WinTeamId);
        game.LeaveBattle();

        // The reward panel may come after more of the story, which is why the reading goes on
        // while waiting.
        game.Until(() => ReadOn() && player.InfiniteFloorIndex == 2 && game.IsOpen<ShowBonusPanel>(), mostSeconds: 300);
        Assert.True(game.IsOpen<InfiniteTowerPanel>());
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void A_new_player_finds_his_way_into_the_lobby_and_out_again()
    {
        game.Begin();
        // Goes through the whole form, unlike the tests that take a ready player, because the name
        // and the account are what is tested.
        SignUp("road", "远来客");
        Assert.Equal("远来客", GameHostApiCtrl.Current?.Root?.Name);
        Assert.IsType<MainGameProcedure>(ProcedureComponent.Instance.CurrentProcedure);

        // The panel opens before this text is filled, so a text that isn't empty shows that the
        // lobby has received its data.
        game.Until(() => game.Window<MainPanel>().m_PvpText.Text.Length > 0);
        game.Wait(2);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        game.Until(game.IsOpen<LoginPanel>);
        // Logging out must drop the connection's object too, not just change the windows.
        Assert.Null(GameHostApiCtrl.Current);
        Assert.False(game.IsOpen<MainPanel>());

        // Whoever was here before is known.
        game.Wait(0.3f);
        // Nothing is typed this time: the account used before has to be enough to bring back the
        // same name.
        game.Tap(game.Window<LoginPanel>().m_EnterGameButton);
        game.Until(game.IsOpen<MainPanel>);
        Assert.Equal("远来客", GameHostApiCtrl.Current?.Root?.Name);
        game.Until(() => game.Window<MainPanel>().m_PvpText.Text.Length > 0);
        game.Wait(2);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    /// <summary>The login of a minor, say, brings no data.</summary>
    [Fact]
    public void Whoever_enters_by_the_title_has_his_data()
    {
        // Creates the account and logs it in, because CountAs is called over the connection of
        // whoever is logged in.
        game.World.Complete(QuickLogin.Enter("young", "secret", "小青青"));
        Count(RealNameUserType.Age16to18);
        // Logging out forces the title to fetch the data again, now under the changed age group.
        GameHostApiCtrl.LoginOut();
        try
        {
            game.Begin(isFirst: false);
            // The tip may be open or not on a later start; where it is, it has to be closed before
            // the button behind it can be tapped.
            if (game.Window<LoginPanel>().m_TipCom.IsOpen)
                game.Tap(game.Window<LoginPanel>().m_TipCom.m_TipCancelButton);
            game.Tap(game.Window<LoginPanel>().m_EnterGameButton);
            game.Until(game.IsOpen<MainPanel>);
            Assert.Equal("小青青", GameHostApiCtrl.Current!.Root!.Name);
            Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
        }
        finally
        {
            // Runs even when an assertion fails, so the age group set above is not left behind on
            // the host.
            Count(RealNameUserType.Adult);
        }

        void Count(RealNameUserType type) => game.World.Complete(GameHostApiCtrl.Current!.RpcClient!.CallAsync1("CountAs", type));
    }

    [Fact]
    public void Every_way_out_of_the_lobby_leads_back()
    {
        game.Begin();
        game.NewPlayer();
        // With these marks set, each first visit counts as done and no script covers the panels.
        // They must be in place before LoginSuccess opens the lobby.
        foreach (var story in (string[])["lobby", "main", "deck", "cards", "equip", "orb", "pray", "shop", "farm", "pvp", "xingxia"])
            game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_" + story, "1"));
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(1);
        var lobby = game.Window<MainPanel>();
        Button[] ways = [
            lobby.m_RoleInfoButton, lobby.m_DeckButton, lobby.m_SynchroOrbButton, lobby.m_EquipButton, lobby.m_InfiniteTowerButton, lobby.m_RoleButton,
            lobby.m_PrayButton, lobby.m_FarmButton, lobby.m_RecordButton, lobby.m_DailyTaskButton, lobby.m_ShopButton, lobby.m_MailButton, lobby.m_AnnoButton, lobby.m_CheckInButton];
        foreach (var way in ways)
        {
            // Waits until the last panel has closed, which also proves that Escape led back from
            // the way before this one.
            game.Until(() => UIManager.Instance.GetAllWindowList().All(window => window is MainPanel or PopInfo));
            game.Tap(way);
            // A connecting window doesn't count as having arrived: something else must have
            // opened, and the connection must be finished.
            game.Until(() => UIManager.Instance.GetAllWindowList().Any(window => window is not (MainPanel or PopInfo or ConnectingPanel)) && !game.IsOpen<ConnectingPanel>());
            game.Wait(0.5f);
            game.World.Tap(Key.Escape);
            // Checked after each way, so that the message names the button that caused the error.
            Assert.True(game.Errors.Count == 0, $"{way.Name}: {string.Join("\n", game.Errors)}");
        }
        // The loop checks the return at the start of the next way, so the last way needs its own
        // check here.
        game.Until(() => lobby.IsActive);
    }

    [Fact]
    public void An_evening_in_the_valley_outlives_a_hard_end()
    {
        game.Begin();
        SignUp("evening", "听竹客");
        var player = GameHostApiCtrl.Current!.Root!;
        Hear(player, "lobby");
        var lobby = game.Window<MainPanel>();

        game.Tap(lobby.m_PrayButton);
        Hear(player, "pray");
        var prayer = game.Window<PrayPanel>();
        // Copies are summed, not rows: drawing a card that he already has raises its Count without
        // adding an entry, and ten draws must still give ten more.
        var copies = player.GameCards.Sum(card => card.Count);
        Press(prayer.m_TenPrayButton);
        game.Wait(3);
        Assert.Equal(copies + 10, player.GameCards.Sum(card => card.Count));
        game.Tap(prayer.m_CloseResultButton);
        Back();

        game.Tap(lobby.m_DeckButton);
        Hear(player, "deck");
        var deck = game.Window<DeckPanel>();
        // The skill in the first place is the one to be replaced; its key is kept to check
        // afterwards that it has left the deck.
        var left = player.GetDeckSkillCards(0)[0];
        Press(deck.m_SkillCardList[0].m_ConfirmButton);
        game.Wait(0.3f);
        // Takes the first row with another name than the skill that leaves, since choosing the
        // same card again would change nothing.
        Press(deck.m_SkillListRoot.Owner.AllBelow<DeckCardItemUI>().First(row => row.m_CardName.Text != player.GetGameCardByKey(left)!.showname).m_UpButton);
        Assert.DoesNotContain(left, player.GetDeckSkillCards(0));
        Back();

        game.Tap(lobby.m_RoleButton);
        Hear(player, "cards");
        var roles = game.Window<RolePanel>();
        // Needs a hero who can afford a level at this point; First throws if there is none.
        var hero = player.Heroes.First(hero => player.CanLevelUp(hero.Key));
        var level = hero.Level;
        game.Tap(Portrait(hero.Key));
        game.Wait(0.5f);
        game.Tap(roles.m_PropertySubPanel.m_LevelUpButton!);
        game.Answer(confirm: true);
        // Two windows follow each other: the first asks for consent, the second reports the new
        // level and must be confirmed as well.
        game.Until(() => game.Question?.Contains("等级提升至", StringComparison.Ordinal) == true);
        game.Answer(confirm: true);
        Assert.Equal(level + 1, hero.Level);

        // What hunters bring home later.
        game.World.Complete(GameHostApiCtrl.Current!.AddEquipmentForTest("guiyan", 3, 2));
        game.Tap(roles.m_EquipButton);
        var worn = player.Equipments[0];
        // The number of the type serves as the position of the slot, so the slots must stand in
        // the order of EquipmentType.
        game.Tap(roles.m_EquipSubPanel.Owner.AllBelow<EquipmentItemUI>().ElementAt((int)worn.Data!.Type).m_Button);
        game.Tap(game.Window<SelectPanel>().m_ItemContainer.Owner.AllBelow<EquipmentItemUI>().First(item => item.Data == worn).m_Button);
        game.Tap(game.Window<SelectPanel>().m_ConfirmButton);
        // Wearing is settled by the host, so the hero's data is awaited before the panel is
        // closed.
        game.Until(() => hero.HasEquipment(worn.UUID!));
        game.Wait(0.5f);
        Back();

        game.Tap(lobby.m_EquipButton);
        Hear(player, "equip");
        var equipment = game.Window<EquipmentPanel>();
        // The list shows one kind at a time, so the toggle has to match the piece; whatever is
        // neither weapon nor armor is looked for among the accessories.
        game.Tap(worn.Data.Type switch { EquipmentType.Weapon => equipment.m_WeaponToggle, EquipmentType.Armor => equipment.m_ArmorToggle, _ => equipment.m_AccessoryToggle });
        game.Tap(equipment.m_EquipmentsRoot.Owner.AllBelow<EquipmentItemUI>().Single(item => item.Data == worn).m_Button);
        game.Wait(0.6f);
        game.Tap(equipment.m_UpgradeButton);
        // Each piece offered is put in as material. The list is copied first, because a tap may
        // change the rows being walked through.
        foreach (var item in equipment.m_UpgradeRoot.Owner.AllBelow<EquipmentItemUI>().ToList())
            game.Tap(item.m_Button);
        game.Tap(equipment.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);
        Back();

        game.Tap(lobby.m_DailyTaskButton);
        // The task asks for one upgrade, which the step before has just done; its reward can be
        // collected once the button becomes usable.
        game.Until(() => Task() is { CollectButton.Interactable: true });
        game.Tap(Task()!.CollectButton);
        game.Until(() => game.LastToast == "领取成功！");
        Back();

        game.Tap(lobby.m_ShopButton);
        Hear(player, "shop");
        var shop = game.Window<ShopPanel>();
        // The goods arrive after the window has opened, so an empty list means that the answer is
        // still on its way.
        game.Until(() => shop.m_ShopRoot.Children.Count > 0 && !game.IsOpen<ConnectingPanel>());
        game.Wait(0.5f);
        var money = player.Money;
        game.Tap(shop.m_ShopRoot.Children.ToArray().Select(child => child.Owner.Get<ShopItemUI>()!).First(item => item.m_BonusItemUI.m_NameText.Text == "擂台券"));
        game.Wait(0.5f);
        game.Tap(shop.m_BuyButton);
        game.Until(() => game.Question is not null);
        game.Answer(confirm: true);
        game.Until(game.IsOpen<ShowBonusPanel>);
        game.Wait(0.3f);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        // The ticket costs 1200, and the money was read before the purchase, so nothing else may
        // have been paid or earned in between.
        Assert.Equal(money - 1200, player.Money);
        Back();

        // The way to the arena leads past somebody who asks; the first answer is the one.
        game.Tap(lobby.m_LeitaiButton);
        // The arena's panel opens after a talk, so the reading and the waiting for the panel share
        // one condition.
        game.Until(() => ReadOn() && game.IsOpen<LeitaiPanel>(), mostSeconds: 300);
        var arena = game.Window<LeitaiPanel>();
        game.Until(() => arena.m_RivalListRoot.Children.Count > 0);
        game.Wait(0.2f);
        // The list is scrolled before the tap, because a row outside the visible part can't be
        // reached; the second to last one is chosen.
        arena.m_RivalListRoot.Parent!.Parent!.Owner.Get<ScrollView>()!.VerticalPosition = 0;
        game.Tap(arena.m_RivalListRoot.Children.ToArray()[^2].Owner.Get<LeitaiItemUI>()!.m_Button);
        game.Tap(arena.m_FightButton);
        // The battle has to be under way, not finished, when the game is killed below.
        Assert.True(game.Within(30, () => BattleView.I?.IsBattling() == true), $"No battle began: {string.Join("\n", game.Errors)}");
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

        // Taken at the last moment before the end, so that it holds the whole evening: cards,
        // level, equipment, purchase and deck.
        var before = Known(player);
        game.Kill();
        // Starts again as a later run, where the enter button alone logs in the same account.
        game.Begin(isFirst: false);
        game.Tap(game.Window<LoginPanel>().m_EnterGameButton);
        game.Until(game.IsOpen<MainPanel>);
        Assert.Equal(before, Known(GameHostApiCtrl.Current!.Root!));

        // The cards are told apart by their picture, since the portrait of a hero is found from
        // his key.
        CardItemUINew Portrait(string key) => roles.m_RoleListParent.Owner.AllBelow<CardItemUINew>().First(card => card.m_Image.Sprite == CardCovers.Portrait(key));
        // Gives null while the panel is closed or has no such row, so a condition that polls it
        // just goes on waiting.
        DailyTaskItem? Task() => UIManager.Instance.GetWindow<DailyTaskPanel>()?.Owner.AllBelow<DailyTaskItem>().FirstOrDefault(row => row.DescText.Text == "强化一次装备或契印");
        // For buttons that ask the host: it returns when the connecting window has gone, so the
        // caller can look at the result.
        void Press(Button button)
        {
            game.Tap(button);
            game.Until(() => !game.IsOpen<ConnectingPanel>());
        }
        void Back()
        {
            // What still covers the window would take the key.
            game.Until(() => !game.IsOpen<ConnectingPanel>() && !game.IsOpen<ShowBonusPanel>());
            game.World.Tap(Key.Escape);
            game.Until(() => UIManager.Instance.GetAllWindowList().All(window => window is MainPanel or PopInfo));
            game.Wait(0.3f);
        }
    }

    /// <summary>What a player would miss.</summary>
    private static string Known(GameData player) => string.Join('\n', [
        $"{player.Name} {player.Money} {player.Gold} {player.LeitaiTicket} {player.InfiniteFloorIndex}",
        string.Join(' ', player.GameCards.Select(card => $"{card.Key}x{card.Count}").Order()),
        string.Join(' ', player.Heroes.Select(hero => $"{hero.Key}:{hero.Level}:{hero.Weapon?.UUID}{hero.Armor?.UUID}{hero.Accessory?.UUID}").Order()),
        string.Join(' ', player.Equipments.Select(piece => $"{piece.UUID}:{piece.Level}").Order()),
        string.Join(' ', player.GetDeckRoleCards(0).Concat(player.GetDeckSkillCards(0)))]);

    /// <summary>Listens to what he is told at his first visit.</summary>
    private void Hear(GameData player, string place) =>
        game.Until(() => ReadOn() && player.GetMark("hint_" + place) is not null && IsQuiet() && !game.IsOpen<ConnectingPanel>(), mostSeconds: 300);

    /// <summary>
    /// Needs an account that does not exist yet, because it expects the question about automatic
    /// registration. It starts at the login panel and ends in the lobby, with one refused name on
    /// the way.
    /// </summary>
    private void SignUp(string account, string name)
    {
        var login = game.Window<LoginPanel>();
        game.Until(() => login.m_TipCom.IsOpen);
        Assert.NotEqual("", login.m_TipCom.m_TipTxt.Text);
        game.Tap(login.m_TipCom.m_TipCancelButton);

        game.Tap(login.m_EnterGameButton);
        game.Type(login.m_LoginCom.m_UserNameInputField, account);
        game.Type(login.m_LoginCom.m_PasswordInputField, "secret");
        game.Tap(login.m_LoginCom.m_AgreementToggle);
        game.Tap(login.m_LoginCom.m_LoginComConfirmButton);
        game.Until(() => game.Question is not null);
        Assert.Equal("账号不存在,已自动注册并登录", game.Question);
        game.Answer(confirm: true);

        game.Tap(login.m_EnterGameButton);
        // The form for a name opens because a new account has no role yet; typing has to wait
        // until the connection is finished.
        game.Until(() => login.m_CreateRoleCom.IsOpen && !game.IsOpen<ConnectingPanel>());
        // Who is refused can go on typing.
        game.Type(login.m_CreateRoleCom.m_RoleNameInputField, "1" + name);
        game.World.Tap(Key.Enter);
        game.Until(() => game.LastToast == "名字不能以数字开头" && !game.IsOpen<ConnectingPanel>());
        // The field must keep the focus after the refusal, or the player would have to tap it
        // before typing again.
        Assert.Same(login.m_CreateRoleCom.m_RoleNameInputField, game.World.System<InputRouter>().Focus);
        login.m_CreateRoleCom.m_RoleNameInputField.Text = "";
        game.Type(login.m_CreateRoleCom.m_RoleNameInputField, name);
        game.World.Tap(Key.Enter);
        game.Until(game.IsOpen<MainPanel>);
    }

    /// <summary>Taps through whatever a script tells.</summary>
    private bool ReadOn()
    {
        // One tap for each call, so a long story needs many tries of the condition. In a dialog
        // the first active answer is chosen; without one, the background is tapped to go on.
        if (UIManager.Instance.GetWindow<GameDemoTutorUI>() is { } pages)
            game.World.Tap(pages.m_ButtonClose);
        else if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
            game.World.Tap(dialog.m_SelectButtons.FirstOrDefault(answer => answer.Owner.Active) ?? (Component)dialog.m_BlackBg);
        // Returns true whatever was tapped, so that it can stand first in a condition joined by &&
        // without deciding it.
        return true;
    }

    /// <summary>
    /// Between two windows of a script none is open for a moment; asking whether it still executes
    /// keeps that gap from counting as the end.
    /// </summary>
    private bool IsQuiet() => !K7.GameMap.LuaExecutor.IsExecuting && !game.IsOpen<SimpleDialogUI>() && !game.IsOpen<GameDemoTutorUI>();
}

/*
 * Tests how cards, equipment and orbs appear in lists and what the windows built on those lists do
 * with them. The first class binds single items without a window; the others open the equipment,
 * orb and selection windows and tap through them. Each test makes a new player in the shared game,
 * sets up the player's goods through the host, and only then looks at the client. Where a tap
 * sends a request, the test waits for a toast, title or button before it reads the player's data.
 */
using Engine;
using K7.ServerAPI;
using RV58.Bean;
using RV58.Server.Shared;

namespace App.Tests;

/// <summary>Cards, equipment and orbs as they stand in lists.</summary>
[Collection(WholeGame.Tests)]
public sealed class ItemViewTests(WholeGame game)
{
    [Fact]
    public void A_card_shows_the_levels_that_the_active_formations_orb_adds()
    {
        var player = game.NewPlayer();
        var orb = NewOrb(player);
        // The key is taken from the orb itself, so the card is certain to be one that it raises.
        var key = orb.AmplifyCards.GetItems()[0].Key;
        // Formation 0 is the active one of a new player, and only the orb of the active formation
        // counts for the number on the card.
        game.World.Complete(GameHostApiCtrl.Current!.EquipSynchroOrb(orb.UUID!, 0));
        var type = Gamecard.GetCard(key)!.Type;

        var card = UITools.CreateCardItem(type, key, 5, null, showAmplifyLevel: true);
        // The card's own level and the orb's share stay apart: level 5 with one added reads "5+1"
        // and not "6".
        Assert.Equal("5+1", card.m_Text.Text);
        // Refresh gets only the bare level and must still add the orb's share that was asked for
        // at creation.
        card.Refresh(6);
        Assert.Equal("6+1", card.m_Text.Text);
        // Without the flag the same card shows its bare level, although the orb is still equipped.
        Assert.Equal("5", UITools.CreateCardItem(type, key, 5, null).m_Text.Text);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_role_of_a_story_looks_like_the_hero_that_it_is()
    {
        game.NewPlayer();
        // The two keys differ only in the ending, and the second must find the picture and frame
        // colour of the first.
        var (own, other) = (UITools.CreateCardItem(GameCardType.HERO, "mo_zhezhi", 1, null), UITools.CreateCardItem(GameCardType.HERO, "mo_zhezhiPVE", 1, null));
        Assert.NotNull(own.m_Image.Sprite);
        Assert.Equal((own.m_Image.Sprite, own.m_Frame.Color), (other.m_Image.Sprite, other.m_Frame.Color));

        // Binds an unknown key to an item that already showed a hero: some picture must be there,
        // and the frame must not stay behind.
        other.BindRole("nobody", 1, null);
        Assert.NotNull(other.m_Image.Sprite);
        Assert.False(other.m_Frame.Owner.Active);
    }

    [Fact]
    public void An_orb_tells_whether_it_is_worn_and_leaves_an_empty_place()
    {
        var player = game.NewPlayer();
        var orb = NewOrb(player);
        // Built straight from its template, so binding is tested without a window around it.
        var item = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(UIManager.TemplateOf("Items/SynchroOrbItem"), null)!;

        item.BindInstance(orb, null);
        // A new orb is at level 1, has the three stars it was made with, and carries no label
        // because no formation uses it.
        Assert.Equal(("+1", "★★★", ""), (item.m_LevelText.Text, item.m_StarText.Text, item.m_EquippedText.Text));
        Assert.True(item.m_Image.Sprite is not null && item.m_Frame.Sprite is not null);
        game.World.Complete(GameHostApiCtrl.Current!.EquipSynchroOrb(orb.UUID!, 0));
        // Bound a second time to the same orb, which now has to come out as equipped.
        item.BindInstance(orb, null);
        Assert.Equal("已装备", item.m_EquippedText.Text);

        // With no orb the item stays as a place in the list: the text for an empty place is on,
        // and picture, level and frame are off.
        item.BindInstance(null, null);
        Assert.True(item.m_NullText.IsActive && !item.m_Image.IsActive && !item.m_LevelText.IsActive && !item.m_Frame.IsActive);
    }

    private SynchroOrbInstance NewOrb(GameData player)
    {
        game.World.Complete(GameHostApiCtrl.Current!.AddSynchroOrbForTest("qianlan", 1, 3));
        // The new orb is expected at the end of the player's list.
        return player.SynchroOrbs[^1];
    }
}

/// <summary>
/// The upgrade tests share one path: PlayerWith, Choose, the upgrade button, materials, confirm,
/// and then a wait for the answer. Target and materials come from the same player's pieces, so each
/// test first fixes which piece is which.
/// </summary>
[Collection(WholeGame.Tests)]
public sealed class EquipmentPanelTests(WholeGame game)
{
    private static GameHostApi Api => GameHostApiCtrl.Current!;

    private GameData PlayerWith(params (string Set, int Count, int Star)[] gifts)
    {
        // Makes a new player every time, so pieces from an earlier test can't show up in the
        // lists. The order of the gifts decides which piece stands at which index.
        var player = game.NewPlayer();
        foreach (var (set, count, star) in gifts)
            game.World.Complete(Api.AddEquipmentForTest(set, count, star));
        game.World.Complete(Api.TestAddMoney());
        // He has heard the advice for newcomers.
        game.World.Complete(Api.SetKeyValues("hint_equip", "1"));
        return player;
    }

    /// <summary>Shows the piece, whatever its type.</summary>
    private EquipmentPanel Choose(EquipmentInstance piece)
    {
        var panel = game.Open<EquipmentPanel>();
        // The tab follows from the type, with the accessory tab for all types that aren't weapon
        // or armor, because a piece is only listed on its own tab.
        var tab = piece.Data!.Type switch { EquipmentType.Weapon => panel.m_WeaponToggle, EquipmentType.Armor => panel.m_ArmorToggle, _ => panel.m_AccessoryToggle };
        if (!tab.IsOn)
            game.Tap(tab);
        // Exactly one item may hold the piece; none or two would make Single throw.
        game.Tap(Items(panel.m_EquipmentsRoot.Transform).Single(item => item.Data == piece).m_Button);
        game.Wait(0.6f);
        return panel;
    }

    /// <summary>
    /// Goes by direct children, each of which must carry the item component, and keeps their order
    /// for tests that ask for the first ones.
    /// </summary>
    private static EquipmentItemUI[] Items(Transform list) => [.. list.Children.Select(child => child.Owner.Get<EquipmentItemUI>()!)];

    [Fact]
    public void What_is_confirmed_holds_for_the_piece_that_is_shown()
    {
        var player = PlayerWith(("jinghu", 7, 3));
        // Looks for a type with two different pieces, since the switch from one to the other has
        // to happen within a tab.
        var (first, shown) = player.Equipments.GroupBy(piece => piece.Data!.Type).Select(type => (type.First(), type.Last())).First(two => two.Item1 != two.Item2);
        var panel = Choose(first);
        game.Tap(panel.m_UpgradeButton);
        // The upgrade view was opened for the first piece; this tap changes the target while it is
        // open.
        game.Tap(Items(panel.m_EquipmentsRoot.Transform).Single(item => item.Data == shown).m_Button);
        // Leaves the first piece out of the materials, so that it survives and its level can still
        // be compared.
        game.Tap(Items(panel.m_UpgradeRoot).First(item => item.Data != first).m_Button);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);
        Assert.Equal((1, true), (first.Level, shown.Level > 1));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_piece_grows_as_it_was_shown_before()
    {
        var player = PlayerWith(("guiyan", 1, 4), ("jinghu", 3, 3));
        // The single four-star piece, as it was the first gift; the three others become its
        // materials.
        var target = player.Equipments[0];
        var money = player.Money;
        var panel = Choose(target);
        game.Tap(panel.m_UpgradeButton);
        // With no material chosen there is nothing to confirm.
        Assert.False(panel.m_UpgradeConfirmButton.Interactable);

        foreach (var item in Items(panel.m_UpgradeRoot))
            game.Tap(item.m_Button);
        // Keeps the announced level, because the same text shows the reached level after the
        // upgrade.
        var shown = panel.m_LevelText.Text;
        // The text is a label followed by the amount, so the label's length is where the number
        // begins. The invariant culture keeps the parsing independent of the machine.
        var cost = int.Parse(panel.m_UpgradeInfoText.Text["消耗金钱：".Length..], System.Globalization.CultureInfo.InvariantCulture);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);

        // The level in the toast is compared with the piece in the player's data, so the message
        // can't promise more than was stored.
        Assert.Equal($"升级成功！1->{target.Level}级", game.LastToast);
        Assert.Contains($"等级：1<color=#00ff00> +{target.Level - 1}</color>/", shown);
        Assert.Equal(money - cost, player.Money);
        // All three materials are gone, and the target is the only piece left.
        Assert.Equal([target], player.Equipments);
        Assert.StartsWith($"等级：{target.Level}/", panel.m_LevelText.Text);
        // The upgrade button is active again, so success leads back to the view of the piece,
        // which is still highlighted in the list.
        Assert.True(panel.m_UpgradeButton.IsActive);
        Assert.True(Items(panel.m_EquipmentsRoot.Transform).Single().m_HighLight.IsActive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_is_suggested_is_in_sight()
    {
        // One good target and forty weak pieces, enough to make the list of materials scroll.
        var player = PlayerWith(("guiyan", 1, 5), ("guiyan", 40, 2));
        var panel = Choose(player.Equipments[0]);
        var view = panel.m_UpgradeRoot.Owner.GetAbove<ScrollView>()!;
        game.Tap(panel.m_UpgradeButton);
        // Moves the view to its lower end on purpose, so that the check below can't pass just
        // because nothing moved.
        view.VerticalPosition = 0;
        game.Tap(panel.m_AutoSelectButton);
        Assert.Equal(1, view.VerticalPosition);
        // The automatic choice begins at the top of the list, and that is where the view must have
        // gone: 1 is the upper end.
        Assert.All(Items(panel.m_UpgradeRoot)[..6], item => Assert.True(item.m_SelectObj.Active));
    }

    [Fact]
    public void What_is_worn_or_locked_is_never_used_up()
    {
        var player = PlayerWith(("guiyan", 4, 2));
        // The names give each piece its part in the test: only the last may serve as material for
        // the first.
        var (target, worn, locked, free) = (player.Equipments[0], player.Equipments[1], player.Equipments[2], player.Equipments[3]);
        game.World.Complete(Api.EquipEquipment(worn.UUID!, player.Heroes[0].Key));
        game.World.Complete(Api.LockEquipment(locked.UUID!, "", true));
        var panel = Choose(target);
        game.Tap(panel.m_UpgradeButton);
        Assert.Equal([free], Items(panel.m_UpgradeRoot).Select(item => item.Data!));

        game.Tap(panel.m_AutoSelectButton);
        // The automatic choice takes the one piece that is left, and one is enough to make
        // confirming possible.
        Assert.True(Items(panel.m_UpgradeRoot)[0].m_SelectObj.Active);
        Assert.True(panel.m_UpgradeConfirmButton.Interactable);
    }

    [Fact]
    public void A_refused_upgrade_is_no_success()
    {
        var player = PlayerWith(("guiyan", 2, 2));
        var panel = Choose(player.Equipments[0]);
        game.Tap(panel.m_UpgradeButton);
        game.Tap(panel.m_AutoSelectButton);
        // Somebody locks the piece meanwhile, and this client doesn't know yet.
        game.World.Complete(Api.LockEquipment(player.Equipments[1].UUID!, "", true));
        // Undoes the lock on the client only. The piece was already chosen, so the request goes
        // out and the host is the one to say no.
        player.Equipments[1].IsLocked = 0;
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast == "升级失败");
        // A refusal uses nothing up, and the upgrade view stays open for another try.
        Assert.Equal(2, player.Equipments.Count);
        Assert.True(panel.m_UpgradeObj.Active);
    }

    [Fact]
    public void A_piece_that_was_seen_loses_its_mark_for_good()
    {
        var player = PlayerWith(("guiyan", 60, 2));
        // The predicate answers true for each id, so all sixty count as unseen when the window
        // opens.
        UnseenPieces.Equipment().Update(player.Equipments.Select(piece => piece.UUID), _ => true);
        var panel = game.Open<EquipmentPanel>();
        game.Wait(0.5f);
        var weapons = player.Equipments.Count(piece => piece.Data!.Type == EquipmentType.Weapon);
        var left = UnseenPieces.Equipment();
        // Only weapons are on the first tab. If 25 of the 60 are weapons, 35 to 59 marks may
        // remain: at least one was seen, and nothing from other tabs.
        Assert.InRange(left.Count, 60 - weapons, 59);

        panel.m_EquipmentsRoot.Transform.Parent!.Parent!.Owner.Get<ScrollView>()!.VerticalPosition = 0;
        game.Wait(0.1f);
        // Closed and opened again, because the marks must stay away in a new window and not just
        // in the one where the pieces were seen.
        panel.Close();
        game.Wait(0.3f);
        panel = game.Open<EquipmentPanel>();
        var first = Items(panel.m_EquipmentsRoot.Transform)[0];
        // A dot that is switched off may be inactive, so the search has to include inactive
        // objects to find it at all.
        Assert.False(first.GetBelow<DotBinder>(includeInactive: true)!.m_DotImage.Owner.Active);
        Assert.True(panel.m_ArmorToggle.GetBelow<DotBinder>(includeInactive: true)!.m_DotImage.Owner.Active);
    }

    [Fact]
    public void Without_pieces_nothing_is_shown()
    {
        PlayerWith();
        var panel = game.Open<EquipmentPanel>();
        // With no piece to select, the part with the details stays hidden.
        Assert.False(panel.m_DetailObj.Active);
        game.Tap(panel.m_ArmorToggle);
        game.Tap(panel.m_BackButton);
        Assert.False(game.IsOpen<EquipmentPanel>());
        Assert.Empty(game.Errors);
    }
}

/// <summary>
/// Covers the orb window: upgrades, the slots for cards, and the places for ranked battles. An orb
/// is found in the lists by its id, and indexes into the player's orbs follow the order of the
/// gifts.
/// </summary>
[Collection(WholeGame.Tests)]
public sealed class SynchroOrbPanelTests(WholeGame game)
{
    private static GameHostApi Api => GameHostApiCtrl.Current!;

    /// <summary>
    /// Each gift is one orb of a kind and a number of stars, so the orb at index i is gift i.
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
        // No tab is tapped here, so the orb must be among those listed when the window opens. The
        // tests pass their first gift, a "bairen" orb, for that reason.
        var panel = game.Open<SynchroOrbPanel>();
        game.Tap(Item(panel.m_OrbMainRoot.Transform, orb));
        game.Wait(0.6f);
        return panel;
    }

    /// <summary>
    /// The rows are named after the id of their orb, which works for the main list, the materials
    /// and the ranked places alike.
    /// </summary>
    private static Button Item(Transform list, SynchroOrbInstance orb) => list.Children.Single(item => item.Owner.Name == orb.UUID).Owner.Get<Button>()!;

    [Fact]
    public void An_orb_grows_and_makes_more_cards_stronger()
    {
        var player = PlayerWith(("bairen", 3), ("bairen", 5), ("tanlang", 5));
        var target = player.SynchroOrbs[0];
        var money = player.Money;
        var panel = Choose(target);
        // A filled slot gives its own index and an empty one the word "empty", so the expected
        // pair means that the first two slots hold cards.
        Assert.Equal(["0", "1"], panel.m_AmplifyCardsRoot.Take(2).Select((slot, i) => slot.m_Empty.Active ? "empty" : $"{i}"));
        // The other four slots of this three-star orb at level 1 are closed: two open at levels 4
        // and 8, and two never do.
        Assert.Equal(["4级解锁", "8级解锁", "不可解锁", "不可解锁"], panel.m_AmplifyCardsRoot.Skip(2).Select(slot => slot.m_EmptyText.Text));

        game.Tap(panel.m_UpgradeButton);
        Assert.False(panel.m_UpgradeConfirmButton.Interactable);
        // Both materials have five stars, and one is of another kind than the target, which is
        // allowed.
        game.Tap(Item(panel.m_UpgradeRoot, player.SynchroOrbs[1]));
        game.Tap(Item(panel.m_UpgradeRoot, player.SynchroOrbs[2]));
        var cost = int.Parse(panel.m_UpgradeInfoText.Text["消耗金钱：".Length..], System.Globalization.CultureInfo.InvariantCulture);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);

        Assert.Equal($"升级成功！1->{target.Level}级", game.LastToast);
        // Level 4 is the least that opens the third slot, which is checked below at index 2.
        Assert.InRange(target.Level, 4, 8);
        Assert.Equal(money - cost, player.Money);
        Assert.Equal([target], player.SynchroOrbs);
        Assert.False(panel.m_AmplifyCardsRoot[2].m_Empty.Active);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_is_used_somewhere_or_locked_is_never_used_up()
    {
        var player = PlayerWith(("bairen", 3), ("bairen", 2), ("tanlang", 4), ("qianlan", 5), ("suxue", 2));
        var orbs = player.SynchroOrbs;
        // Three ways to be out of reach: carried by formation 2, equipped for ranked battles, and
        // locked. Only the fifth orb is free.
        game.World.Complete(Api.EquipSynchroOrb(orbs[1].UUID!, 2));
        game.World.Complete(Api.EquipRankSynchroOrb(orbs[2].UUID!));
        game.World.Complete(Api.LockSynchroOrb(orbs[3].UUID!, true));
        var panel = Choose(orbs[0]);
        // The one that a formation carries comes first, although it is the least.
        Assert.Equal([orbs[1].UUID, orbs[0].UUID], panel.m_OrbMainRoot.Transform.Children.Select(item => item.Owner.Name));
        game.Tap(panel.m_UpgradeButton);
        // The materials reach over all kinds, while the main list above shows just the kind that
        // is open.
        Assert.Equal([orbs[4].UUID], panel.m_UpgradeRoot.Children.Select(item => item.Owner.Name));
    }

    [Fact]
    public void Five_orbs_are_for_ranked_battles()
    {
        var player = PlayerWith(("bairen", 2), ("bairen", 3), ("bairen", 4), ("bairen", 5), ("tanlang", 5), ("suxue", 3));
        // Indexes 1 to 4 are equipped through the host, so the tap on index 0 makes the fifth and
        // the places are full.
        for (var i = 1; i < 5; i++)
            game.World.Complete(Api.EquipRankSynchroOrb(player.SynchroOrbs[i].UUID!));
        var panel = Choose(player.SynchroOrbs[0]);
        game.Tap(panel.m_RankEquipButton);
        game.Until(() => panel.m_RankOrbTitleText.Text == "论剑契印5/5");
        Assert.Equal("卸下(论剑)", panel.m_RankEquipText.Text);

        // The tabs are orb items too, and their level text holds the name of the kind. The sixth
        // orb is of this kind and isn't listed until the tab is open.
        game.Tap(panel.m_OrbTypeRoot.Transform.Children.Single(kind => kind.Owner.Get<SynchroOrbItemUI>()!.m_LevelText.Text == "素雪").Owner.Get<Button>()!);
        game.Tap(Item(panel.m_OrbMainRoot.Transform, player.SynchroOrbs[5]));
        game.Tap(panel.m_RankEquipButton);
        game.Until(() => game.LastToast == "论剑契印最多装备5枚，先卸下一枚");
        // The sixth orb is turned away, and none of the five had to make room for it.
        Assert.Equal(5, player.RankSynchroOrbs.Count);

        // Chooses an equipped orb from the ranked row, so the same button now takes it off and the
        // title falls from 5/5 to 4/5.
        game.Tap(Item(panel.m_RankOrbRoot, player.SynchroOrbs[0]));
        game.Tap(panel.m_RankEquipButton);
        game.Until(() => panel.m_RankOrbTitleText.Text == "论剑契印4/5");
    }

    [Fact]
    public void A_card_tells_about_itself_only_when_the_player_has_it()
    {
        var player = PlayerWith(("bairen", 5));
        var panel = Choose(player.SynchroOrbs[0]);
        // Puts a card that the player lacks straight into the slot, because the window would have
        // to offer one by chance otherwise.
        panel.m_AmplifyCardsRoot[0].Show(Gamecard.GetAllCards().First(card => !player.HasCard(card.key!)), 1);
        game.Tap(panel.m_AmplifyCardsRoot[0].m_Card.Get<Button>()!);
        Assert.Equal("未拥有该卡牌", game.Question);
        // Answered so that the question doesn't stay open in the game that other tests use too.
        game.Answer(confirm: true);
    }
}

/// <summary>
/// The selection window hands the chosen entry to a callback. The tests check that this happens
/// once, for the last tap, and only for the question that was asked last.
/// </summary>
[Collection(WholeGame.Tests)]
public sealed class SelectPanelTests(WholeGame game)
{
    [Fact]
    public void What_was_tapped_last_is_chosen_once()
    {
        var player = game.NewPlayer();
        // Given out of order, so the order in the window, 5, 3, 2, can't be the order of the
        // gifts.
        foreach (var star in (int[])[3, 5, 2])
            game.World.Complete(GameHostApiCtrl.Current!.AddSynchroOrbForTest("qianlan", 1, star));
        // A list instead of a single value, because it also shows whether the callback ran more
        // than once.
        var chosen = new List<int>();
        UITools.ShowSelect(player.SynchroOrbs, orb => chosen.Add(orb.Star));
        game.Wait(0.3f);
        var panel = game.Window<SelectPanel>();
        var items = panel.m_ItemContainer.Owner.AllBelow<SynchroOrbItemUI>();
        Assert.Equal(["★★★★★", "★★★", "★★"], items.Select(item => item.m_StarText.Text));

        // Nothing is chosen yet, so confirming neither closes the window nor calls back.
        game.Tap(panel.m_ConfirmButton);
        Assert.True(game.IsOpen<SelectPanel>());
        game.Tap(items[0]);
        Assert.Contains("卡片加成:\n", panel.m_DescText.Text);
        game.Tap(items[1]);
        // The second tap moves the mark instead of adding one: only one item is chosen at a time.
        Assert.Equal([false, true, false], items.Select(item => item.m_SelectObj.Active));
        game.Tap(panel.m_ConfirmButton);
        // The item at index 1 is the one with three stars, and its callback ran a single time.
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
        // Chooses a hero for the first question, so there is a choice that the next question has
        // to drop.
        game.Tap(panel.m_ItemContainer.Owner.AllBelow<CardItemUINew>()[0]);
        // A new player has no equipment, so the second question replaces the heroes with an empty
        // list.
        UITools.ShowSelect(player.Equipments, _ => Assert.Fail("There is nothing to choose"));
        game.Wait(0.1f);
        game.Tap(panel.m_ConfirmButton);
        // If the hero were still chosen, confirming would run one of the callbacks, and both make
        // the test fail.
        Assert.True(game.IsOpen<SelectPanel>());
        Assert.False(panel.m_InfoContainer.Owner.Active);
        game.Tap(panel.m_BackButton);
        Assert.False(game.IsOpen<SelectPanel>());
        Assert.Empty(game.Errors);
    }
}

/*
 * Tests the equipment window: choosing a piece, feeding it other pieces to raise its level, and
 * the marks on pieces that nobody has looked at. PlayerWith makes a new player with the wanted
 * pieces and money, and Choose opens the window on the right tab and taps one piece. The upgrade
 * tests then pick materials, confirm, and wait for a toast or a button before they read levels,
 * money or the list, because the host answers later than the tap.
 */
using Engine;
using K7.ServerAPI;
using RV58.Bean;
using RV58.Server.Shared;

namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class EquipmentPanelTests(WholeGame game)
{
    private static GameHostApi Api => GameHostApiCtrl.Current!;

    private GameData PlayerWith(params (string Set, int Count, int Star)[] gifts)
    {
        // The gifts are given one after another, and the tests count on the pieces standing in
        // that order, so the target is usually the first gift. Without gifts the player owns no
        // piece.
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
        // Whatever is neither weapon nor armor is looked for on the accessory tab.
        var tab = piece.Data!.Type switch { EquipmentType.Weapon => panel.m_WeaponToggle, EquipmentType.Armor => panel.m_ArmorToggle, _ => panel.m_AccessoryToggle };
        if (!tab.IsOn)
            game.Tap(tab);
        // Single fails the test if the piece is missing from the tab or listed twice.
        game.Tap(Items(panel.m_EquipmentsRoot.Transform).Single(item => item.Data == piece).m_Button);
        game.Wait(0.6f);
        return panel;
    }

    /// <summary>
    /// An array in the order of the children: index 0 is the first item, and a loop over it isn't
    /// disturbed when a tap changes the list.
    /// </summary>
    private static EquipmentItemUI[] Items(Transform list) => [.. list.Children.Select(child => child.Owner.Get<EquipmentItemUI>()!)];

    [Fact]
    public void What_is_confirmed_holds_for_the_piece_that_is_shown()
    {
        var player = PlayerWith(("jinghu", 7, 3));
        // Both pieces must be on one tab, so this takes a type whose first and last piece differ,
        // which means at least two of that type.
        var (first, shown) = player.Equipments.GroupBy(piece => piece.Data!.Type).Select(type => (type.First(), type.Last())).First(two => two.Item1 != two.Item2);
        var panel = Choose(first);
        game.Tap(panel.m_UpgradeButton);
        // Switches the shown piece while the upgrade view is open for the other one.
        game.Tap(Items(panel.m_EquipmentsRoot.Transform).Single(item => item.Data == shown).m_Button);
        // The piece chosen before must not be used up as material, or its level could not be
        // checked afterwards.
        game.Tap(Items(panel.m_UpgradeRoot).First(item => item.Data != first).m_Button);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);
        // The piece that was shown at the moment of confirming has risen, and the earlier one is
        // still at level 1.
        Assert.Equal((1, true), (first.Level, shown.Level > 1));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_piece_grows_as_it_was_shown_before()
    {
        var player = PlayerWith(("guiyan", 1, 4), ("jinghu", 3, 3));
        var target = player.Equipments[0];
        // Taken after the gift of money, so the difference at the end is the cost of the upgrade
        // alone.
        var money = player.Money;
        var panel = Choose(target);
        game.Tap(panel.m_UpgradeButton);
        Assert.False(panel.m_UpgradeConfirmButton.Interactable);

        foreach (var item in Items(panel.m_UpgradeRoot))
            game.Tap(item.m_Button);
        // Preview and cost are read before confirming, because the window shows the new state
        // afterwards.
        var shown = panel.m_LevelText.Text;
        // Cuts the label off by its length; what remains must be a plain number, or Parse throws.
        var cost = int.Parse(panel.m_UpgradeInfoText.Text["消耗金钱：".Length..], System.Globalization.CultureInfo.InvariantCulture);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast?.StartsWith("升级成功", StringComparison.Ordinal) == true);

        Assert.Equal($"升级成功！1->{target.Level}级", game.LastToast);
        // The preview has to agree with the result: a piece that ends at level 4 must have been
        // announced as 1 with +3.
        Assert.Contains($"等级：1<color=#00ff00> +{target.Level - 1}</color>/", shown);
        Assert.Equal(money - cost, player.Money);
        Assert.Equal([target], player.Equipments);
        Assert.StartsWith($"等级：{target.Level}/", panel.m_LevelText.Text);
        Assert.True(panel.m_UpgradeButton.IsActive);
        Assert.True(Items(panel.m_EquipmentsRoot.Transform).Single().m_HighLight.IsActive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Each_time_the_best_materials_are_in_sight_first()
    {
        // Forty materials are more than the view can hold, so its position means something.
        var player = PlayerWith(("guiyan", 1, 5), ("guiyan", 40, 2));
        var panel = Choose(player.Equipments[0]);
        var view = panel.m_UpgradeRoot.Owner.GetAbove<ScrollView>()!;
        game.Tap(panel.m_UpgradeButton);
        game.Tap(panel.m_AutoSelectButton);
        // 0 is the lower end of the list and 1 the upper; the view is left at the lower end here,
        // so that the second opening has something to set back.
        Assert.Equal(0, view.VerticalPosition);
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => panel.m_UpgradeButton.IsActive);
        game.Tap(panel.m_UpgradeButton);
        Assert.Equal(1, view.VerticalPosition);
    }

    [Fact]
    public void What_is_worn_or_locked_is_never_used_up()
    {
        var player = PlayerWith(("guiyan", 4, 2));
        var (target, worn, locked, free) = (player.Equipments[0], player.Equipments[1], player.Equipments[2], player.Equipments[3]);
        game.World.Complete(Api.EquipEquipment(worn.UUID!, player.Heroes[0].Key));
        game.World.Complete(Api.LockEquipment(locked.UUID!, "", true));
        var panel = Choose(target);
        game.Tap(panel.m_UpgradeButton);
        // Of four pieces the target, the worn one and the locked one drop out, which leaves one.
        Assert.Equal([free], Items(panel.m_UpgradeRoot).Select(item => item.Data!));

        game.Tap(panel.m_AutoSelectButton);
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
        // The material was picked before the lock. Clearing the flag on the client keeps it
        // unaware, so the refusal comes from the host.
        player.Equipments[1].IsLocked = 0;
        game.Tap(panel.m_UpgradeConfirmButton);
        game.Until(() => game.LastToast == "升级失败");
        Assert.Equal(2, player.Equipments.Count);
        Assert.True(panel.m_UpgradeObj.Active);
    }

    [Fact]
    public void A_piece_that_was_seen_loses_its_mark_for_good()
    {
        var player = PlayerWith(("guiyan", 60, 2));
        // Marks all sixty as unseen, whatever the earlier state was.
        UnseenPieces.Equipment().Update(player.Equipments.Select(piece => piece.UUID), _ => true);
        var panel = game.Open<EquipmentPanel>();
        game.Wait(0.5f);
        var weapons = player.Equipments.Count(piece => piece.Data!.Type == EquipmentType.Weapon);
        var left = UnseenPieces.Equipment();
        // At least one weapon was in view, so at most 59 marks are left, and only weapons were
        // listed, so no more than their number can be gone. With 20 weapons the range is 40 to 59.
        Assert.InRange(left.Count, 60 - weapons, 59);

        // The scroll view sits two levels above the list; moving it to the end brings other
        // weapons into view.
        panel.m_EquipmentsRoot.Transform.Parent!.Parent!.Owner.Get<ScrollView>()!.VerticalPosition = 0;
        game.Wait(0.1f);
        panel.Close();
        game.Wait(0.3f);
        panel = game.Open<EquipmentPanel>();
        var first = Items(panel.m_EquipmentsRoot.Transform)[0];
        Assert.False(first.GetBelow<DotBinder>(includeInactive: true)!.m_DotImage.Owner.Active);
        // The armor tab was never opened, so its pieces keep their marks and the tab keeps its
        // dot.
        Assert.True(panel.m_ArmorToggle.GetBelow<DotBinder>(includeInactive: true)!.m_DotImage.Owner.Active);
    }

    [Fact]
    public void Without_pieces_nothing_is_shown()
    {
        PlayerWith();
        var panel = game.Open<EquipmentPanel>();
        Assert.False(panel.m_DetailObj.Active);
        // Changing to another empty tab must work without a selected piece to fall back on.
        game.Tap(panel.m_ArmorToggle);
        game.Tap(panel.m_BackButton);
        Assert.False(game.IsOpen<EquipmentPanel>());
        Assert.Empty(game.Errors);
    }
}

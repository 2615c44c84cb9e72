/*
 * Opens the RolePanel for a new player and compares what it shows of heroes, skills and equipment
 * with the player's data. The usual path is NewPlayer, then a change through GameHostApi by
 * Complete, then Open or ShowRoleInfo, so that the panel draws the changed data. Taps and answers
 * go through the WholeGame, and Until waits for the outcome of what they start. The small helpers
 * at the end read prices, texts, dots and cards for the comparisons.
 */
using Engine;
using K7.ServerAPI;
using RV58.Server.Shared;

namespace App.Tests;

/// <summary>The player's heroes and skills, in the window that shows and raises them.</summary>
[Collection(WholeGame.Tests)]
public sealed class RolePanelTests(WholeGame game)
{
    [Fact]
    public void A_hero_is_raised_for_cards_and_money()
    {
        var player = NewPlayer();
        var hero = player.Heroes[1];
        var panel = Open(hero.Key);
        Complete(api => api.AddCardForTest(hero.Key, 50, 0));
        panel.ShowRoleInfo(hero.Key);
        // Taken before the upgrade, because hero and player are the live objects and change with
        // it.
        var (level, money, hp) = (hero.Level, player.Money, Hp(panel));
        // The arrow stands between the present value and the one after the next level, so it shows
        // that a raise is on offer.
        Assert.Contains("→", hp, StringComparison.Ordinal);

        game.Tap(panel.m_PropertySubPanel.m_LevelUpButton!);
        Assert.Equal($"是否消耗{Price(level)}金钱升级？", game.Question);
        game.Answer(confirm: true);
        game.Until(() => game.Question?.Contains("等级提升至", StringComparison.Ordinal) == true);
        Assert.StartsWith($"{hero.showname}等级提升至{level + 1}!", game.Question, StringComparison.Ordinal);
        game.Answer(confirm: true);

        Assert.Equal((level + 1, money - Price(level)), (hero.Level, player.Money));
        game.Wait(0.5f);
        // The bar counts from the start of the player's level: with 130 points in all and a
        // totalExp of 100 it begins with "30/".
        var reached = RV58.Bean.PlayerUpgrade.GetByLevel(player.Level)!.totalExp;
        Assert.StartsWith($"{player.Exp - reached}/", panel.m_LevelBarWidget.ProgressText.Text, StringComparison.Ordinal);
        Assert.StartsWith($"等级:{level + 1}/15", panel.m_PropertySubPanel.m_LevelText.Text, StringComparison.Ordinal);
        // The value that was promised between tags is now the first word: if the text begins with
        // "120 ", the old one must contain ">120<".
        Assert.Contains($">{Hp(panel).Split(' ')[0]}<", hp, StringComparison.Ordinal);
        Assert.Equal($"{level + 1}", Chosen(panel).m_Text.Text);

        // 15 is the highest level, as in the "/15" above. The panel is shown anew to take it over,
        // and the button then answers with a toast instead of a question.
        Complete(api => api.SetGamecardLevel(15));
        panel.ShowRoleInfo(hero.Key);
        game.Tap(panel.m_PropertySubPanel.m_LevelUpButton!);
        Assert.Equal("已满级！", game.LastToast);
        Assert.DoesNotContain("→", Hp(panel), StringComparison.Ordinal);
        Assert.True(Dot(panel.m_RoleToggle) && Dot(panel.m_SkillToggle));
        // The dots don't follow the new levels by themselves here; this call brings them up to
        // date.
        panel.CheckCardItemDot();
        Assert.False(Dot(panel.m_RoleToggle) || Dot(panel.m_SkillToggle));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Heroes_have_the_edges_that_the_player_chose_for_them()
    {
        NewPlayer();
        var usual = game.World.Screen.Samples;
        game.World.Preferences.Set("FXAAAntiAliasing", 4);
        var panel = Open("");
        // The setting has been read when the panel opened, so it can go at once and doesn't reach
        // other tests. The 4 samples last until the panel is closed.
        game.World.Preferences.Delete("FXAAAntiAliasing");
        Assert.Equal(4, game.World.Screen.Samples);
        panel.Close();
        game.Wait(0.3f);
        Assert.Equal(usual, game.World.Screen.Samples);
    }

    /// <summary>The levels of the valley bring gold, also those that nobody was paid for at the time.</summary>
    [Fact]
    public void A_higher_level_of_the_player_is_rewarded()
    {
        var player = NewPlayer();
        var hero = player.Heroes[1];
        var panel = Open(hero.Key);
        Complete(api => api.AddCardForTest(hero.Key, 200, 0));
        panel.ShowRoleInfo(hero.Key);
        var (gold, level) = (player.Gold, player.Level);
        // One pass raises the hero by one level, and the experience from it raises the player
        // sooner or later. The 200 cards above have to last until then.
        while (player.Level == level)
        {
            game.Tap(panel.m_PropertySubPanel.m_LevelUpButton!);
            game.Answer(confirm: true);
            game.Until(() => game.Question?.Contains("等级提升至", StringComparison.Ordinal) == true);
            game.Answer(confirm: true);
        }
        game.Until(game.IsOpen<ShowBonusPanel>);
        // 30 gold for a level: from 1 to 2 it is 30, from 1 to 3 it would be 60.
        Assert.Equal(gold + 30 * (player.Level - level), player.Gold);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_skill_is_raised_where_it_is_explained()
    {
        var player = NewPlayer();
        var skill = player.Skills[2];
        Complete(api => api.AddCardForTest(skill.Key, 50, 0));
        var panel = game.Open<RolePanel>();
        panel.ShowSkillInfo(skill.Key);
        game.Wait(0.5f);
        // ShowSkillInfo switches to the skills by itself and hides the toggles and the figure of a
        // hero.
        Assert.True(panel.m_SkillToggle.IsOn && !panel.m_ToggleParent.Active && !panel.m_RoleModelParent.IsActive);
        var level = skill.Level;

        game.Tap(panel.m_SkillSubPanel.m_LevelUpButton!);
        game.Answer(confirm: true);
        game.Until(() => game.Question?.StartsWith($"{skill.showname}等级提升至{level + 1}!", StringComparison.Ordinal) == true);
        game.Answer(confirm: true);
        Assert.Equal(($"等级 {level + 1}/15", $"{level + 1}"), (panel.m_SkillSubPanel.m_LevelText.Text, Chosen(panel).m_Text.Text));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_skill_tells_the_damage_that_stands_beside_it()
    {
        var player = NewPlayer();
        var hero = player.GetHeroByKey("pei_jiujin")!;
        Complete(api => api.AddEquipmentForTest("guiyan", 6, 5));
        // One piece of a type is enough, as a later one would take its place. The list is made
        // before the first call changes the equipment.
        foreach (var piece in player.Equipments.DistinctBy(piece => piece.Data!.Type).ToList())
            Complete(api => api.EquipEquipment(piece.UUID!, hero.Key));
        // Generated after the pieces are put on, so that their bonuses are part of the expected
        // damage.
        var role = FinalHeroInstanceFactory.Generate(player, hero, 0);
        game.Tap(Open(hero.Key).m_PropertySubPanel.m_SkillButtons[0]);
        // Cuts out the number between the two words: "造成120点伤害" gives "120".
        var told = game.Window<HintInfoWindow>().m_Message.Text.Split("造成")[1].Split("点伤害")[0];
        // The text may be rounded, so a difference of up to 1 is allowed.
        Assert.Equal(role.AtkDamageRatio * role.Dps, float.Parse(told, System.Globalization.CultureInfo.InvariantCulture), 1f);
    }

    [Fact]
    public void Cards_that_an_update_took_away_leave_the_others_in_their_lists()
    {
        // The new keys belong to no known card, as if it had been removed from the game. The
        // player still owns both, hence the Count - 1 below.
        var player = NewPlayer();
        (player.Heroes[0].Key, player.Skills[0].Key) = ("gone_hero", "gone_skill");
        var panel = Open("gone_hero");
        Assert.Equal(player.Heroes.Count - 1, panel.m_RoleListParent.Children.Count);
        panel.ShowSkillInfo("gone_skill");
        Assert.Equal(player.Skills.Count - 1, panel.m_RoleListParent.Children.Count);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_piece_is_put_on_changed_for_another_and_taken_off()
    {
        var player = NewPlayer();
        Complete(api => api.AddEquipmentForTest("guiyan", 6, 3));
        var (hero, other) = (player.Heroes[0], player.Heroes[1]);
        // Nobody knows what kinds they are, but of six some are of the same.
        var type = player.Equipments.GroupBy(piece => piece.Data!.Type).MaxBy(kind => kind.Count())!.Key;
        // Taken while nobody wears anything, so it holds all pieces of the type. The test later
        // needs two of them, one to put on and one to change to.
        var free = RoleEquipSubPanel.GetEquipmentsByType(type);
        var panel = Open(hero.Key);
        game.Tap(panel.m_EquipButton);
        var equipment = panel.m_EquipSubPanel;
        // Looks the place up anew at each call, so that no item from before a redraw is used. The
        // number of the type is its index: type 2 is the third item.
        EquipmentItemUI Place() => equipment.Owner.AllBelow<EquipmentItemUI>().ElementAt((int)type);

        game.Tap(Place().m_Button);
        var offered = game.Window<SelectPanel>().m_ItemContainer.Owner.AllBelow<EquipmentItemUI>().ToList();
        Assert.Equal(free.Count, offered.Count);
        var chosen = offered[0].Data!;
        game.Tap(offered[0].m_Button);
        game.Tap(game.Window<SelectPanel>().m_ConfirmButton);
        game.Until(() => hero.GetEquipmentByType(type) == chosen);
        // Only the test's own list is shortened, so that free[0] is surely another piece than the
        // one worn.
        free.Remove(chosen);
        game.Wait(0.5f);
        Assert.DoesNotContain(chosen, RoleEquipSubPanel.GetEquipmentsByType(type));
        Assert.False(equipment.m_UnEquipButton.IsActive);
        game.Tap(Place().m_Button);
        Assert.Equal($"{chosen.Data!.showname} 3星", equipment.m_NameText.Text);

        equipment.ChangeEquipment(free[0], hero);
        game.Until(() => hero.GetEquipmentByType(type) == free[0]);
        game.Wait(0.5f);
        // The replaced piece is free again and can be given to somebody.
        Assert.True(chosen.CanOperate);

        // Whoever is shown next doesn't take off what the first one wears.
        game.Tap(Place().m_Button);
        panel.ShowRoleInfo(other.Key);
        Assert.False(equipment.m_UnEquipButton.IsActive || equipment.m_ReplaceButton.IsActive);

        panel.ShowRoleInfo(hero.Key);
        game.Tap(Place().m_Button);
        game.Tap(equipment.m_UnEquipButton);
        game.Until(() => hero.GetEquipmentByType(type) is null);
        game.Wait(0.5f);
        Assert.True(Place().m_NullText.IsActive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Lists_are_sorted_and_keep_who_is_chosen()
    {
        var player = NewPlayer();
        var panel = Open(player.Heroes[2].Key);
        // The portrait identifies the hero, as his card may stand elsewhere after sorting.
        var chosen = Chosen(panel).m_Image.Sprite;
        panel.m_FilterDropdown.Index = 1;
        Assert.Equal(chosen, Chosen(panel).m_Image.Sprite);
        // OrderByDescending is stable, so heroes of the same rarity must keep the player's order
        // among themselves.
        Assert.Equal(Portraits(player.Heroes.OrderByDescending(hero => hero.Rarity)), Shown(panel));
        // Index 2 brings back the order in which the player holds them.
        panel.m_FilterDropdown.Index = 2;
        Assert.Equal(Portraits(player.Heroes), Shown(panel));

        // Leaves the equipment page open on purpose: coming back from the skills must show the
        // properties again, with the same hero chosen.
        game.Tap(panel.m_EquipButton);
        game.Tap(panel.m_SkillToggle);
        Assert.Equal(player.Skills.Count, Shown(panel).Count);
        game.Tap(panel.m_RoleToggle);
        Assert.Equal(chosen, Chosen(panel).m_Image.Sprite);
        Assert.True(panel.m_PropertyButton.IsOn && panel.m_PropertySubPanel.IsActive && !panel.m_EquipSubPanel.IsActive && !panel.m_SkillSubPanel.IsActive);

        static List<Sprite?> Portraits(IEnumerable<HeroInstance> heroes) => [.. heroes.Select(hero => CardCovers.Portrait(hero.Key))];
    }

    [Fact]
    public void Dragging_turns_the_figure()
    {
        var panel = Open(NewPlayer().Heroes[0].Key);
        game.World.Drag(panel.m_TouchZone.Get<Image>()!, new Vector2(-25, 0));
        // 25 to the left gives a turn of +5, which is -0.2 for each unit dragged.
        Assert.Equal(5, panel.m_RoleModelParent.Turn, 0.01f);
    }

    /// <summary>He was here before, and nobody explains the window any more.</summary>
    private GameData NewPlayer()
    {
        var player = game.NewPlayer();
        Complete(api => api.SetKeyValues("hint_cards", "1"));
        return player;
    }

    /// <summary>
    /// An empty key is accepted too, for tests that need no certain hero. The wait lets the panel
    /// settle before it is read.
    /// </summary>
    private RolePanel Open(string key)
    {
        var panel = game.Open<RolePanel>();
        panel.ShowRoleInfo(key);
        game.Wait(0.5f);
        return panel;
    }

    /// <summary>
    /// The API is looked up at the time of the call, so a player must be logged in, or Current is
    /// null.
    /// </summary>
    private void Complete(Func<GameHostApi, Task> call) => game.World.Complete(call(GameHostApiCtrl.Current!));

    /// <summary>
    /// The price stands in the row of the level to be reached: from 3 to 4 it is the money of row
    /// 4.
    /// </summary>
    private static int Price(int level) => RV58.Bean.GamecardUpgrade.GetByLevel(level + 1)!.money;

    /// <summary>
    /// Takes the first line without its label: "生命：100" gives "100". What follows the number, such
    /// as the arrow, is kept.
    /// </summary>
    private static string Hp(RolePanel panel) => panel.m_PropertySubPanel.m_PropertyText.Text.Split('\n')[0]["生命：".Length..];

    /// <summary>
    /// Inactive binders are searched as well, so a hidden dot gives false instead of a null
    /// reference.
    /// </summary>
    private static bool Dot(Toggle toggle) => toggle.GetBelow<DotBinder>(includeInactive: true)!.m_DotImage.IsActive;

    /// <summary>
    /// Single throws if no card or more than one is highlighted, so each use also checks that there
    /// is exactly one.
    /// </summary>
    private static CardItemUINew Chosen(RolePanel panel) => panel.m_RoleListParent.Owner.AllBelow<CardItemUINew>().Single(card => card.m_HighLight.IsActive);

    private static List<Sprite?> Shown(RolePanel panel) => [.. panel.m_RoleListParent.Owner.AllBelow<CardItemUINew>().Select(card => card.m_Image.Sprite)];
}

/*
 * Tests single list items without the windows that normally hold them: a card with the levels an
 * orb adds, a story role that borrows a hero's looks, and an orb item that is new, equipped or
 * empty. Each test makes a player, gets an orb from NewOrb where it needs one, and reads texts and
 * pictures directly after binding.
 */
using K7.ServerAPI;
using RV58.Bean;
using RV58.Server.Shared;

namespace QinglanValley.Tests;

/// <summary>Cards, equipment and orbs as they stand in lists.</summary>
[Collection(WholeGame.Tests)]
public sealed class ItemViewTests(WholeGame game)
{
    [Fact]
    public void A_card_shows_the_levels_that_the_active_formations_orb_adds()
    {
        var player = game.NewPlayer();
        var orb = NewOrb(player);
        // Asks the orb which cards it raises, so the test doesn't depend on a fixed card.
        var key = orb.AmplifyCards.GetItems()[0].Key;
        game.World.Complete(GameHostApiCtrl.Current!.EquipSynchroOrb(orb.UUID!, 0));
        var type = Gamecard.GetCard(key)!.Type;

        var card = UITools.CreateCardItem(type, key, 5, null, showAmplifyLevel: true);
        Assert.Equal("5+1", card.m_Text.Text);
        // The added level must outlast a refresh: 6 becomes "6+1".
        card.Refresh(6);
        Assert.Equal("6+1", card.m_Text.Text);
        Assert.Equal("5", UITools.CreateCardItem(type, key, 5, null).m_Text.Text);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_role_of_a_story_looks_like_the_hero_that_it_is()
    {
        game.NewPlayer();
        var (own, other) = (UITools.CreateCardItem(GameCardType.HERO, "mo_zhezhi", 1, null), UITools.CreateCardItem(GameCardType.HERO, "mo_zhezhiPVE", 1, null));
        Assert.NotNull(own.m_Image.Sprite);
        // Picture and frame colour are compared as a pair, so the story role must match the hero
        // in both.
        Assert.Equal((own.m_Image.Sprite, own.m_Frame.Color), (other.m_Image.Sprite, other.m_Frame.Color));

        // A key that belongs to no card still gets a picture, but loses the frame left from the
        // binding before.
        other.BindRole("nobody", 1, null);
        Assert.NotNull(other.m_Image.Sprite);
        Assert.False(other.m_Frame.Owner.Active);
    }

    [Fact]
    public void An_orb_tells_whether_it_is_worn_and_leaves_an_empty_place()
    {
        var player = game.NewPlayer();
        var orb = NewOrb(player);
        var item = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(UIManager.TemplateOf("Items/SynchroOrbItem"), null)!;

        item.BindInstance(orb, null);
        Assert.Equal(("+1", "★★★", ""), (item.m_LevelText.Text, item.m_StarText.Text, item.m_EquippedText.Text));
        Assert.True(item.m_Image.Sprite is not null && item.m_Frame.Sprite is not null);
        game.World.Complete(GameHostApiCtrl.Current!.EquipSynchroOrb(orb.UUID!, 0));
        item.BindInstance(orb, null);
        Assert.Equal("已装备", item.m_EquippedText.Text);

        // Reuses the item that just showed an equipped orb, so leftovers of it would be noticed.
        item.BindInstance(null, null);
        Assert.True(item.m_NullText.IsActive && !item.m_Image.IsActive && !item.m_LevelText.IsActive && !item.m_Frame.IsActive);
    }

    private SynchroOrbInstance NewOrb(GameData player)
    {
        game.World.Complete(GameHostApiCtrl.Current!.AddSynchroOrbForTest("qianlan", 1, 3));
        return player.SynchroOrbs[^1];
    }
}

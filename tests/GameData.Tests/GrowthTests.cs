/*
 * Checks how equipment and orbs gain levels, what they are worth as material, which pieces are
 * proposed for upgrading, and what cards need to level up. The cases call the helpers directly
 * with instances made in the player's domain, and only the card test changes the player's own
 * cards, heroes and money. Equipment and orbs go through separate helpers that must give the same
 * numbers.
 */
namespace GameDataTests;

/// <summary>How cards, equipment and orbs grow.</summary>
public sealed class GrowthTests
{
    private readonly GameData data = GameRows.NewPlayer();

    /// <summary>
    /// Two stars end at level 4: 300 points from level 1 leave 80 over. Going from 9 to 10 costs
    /// half as much money as experience, from 10 to 11 just as much. One point short of 160 changes
    /// nothing and costs nothing, and a piece at its top keeps all 5000 points. The cases that
    /// reach level 4 bring a new effect.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 300, 4, 80, 109, 1)]
    [InlineData(5, 9, 520, 10, 0, 260, 0)]
    [InlineData(5, 10, 560, 11, 0, 560, 0)]
    [InlineData(4, 3, 160, 4, 0, 80, 1)]
    [InlineData(4, 3, 159, 3, 159, 0, 0)]
    [InlineData(2, 4, 5000, 4, 5000, 0, 0)]
    [InlineData(1, 1, 5000, 1, 5000, 0, 0)]
    public void Equipment_and_orbs_grow_alike(int star, int level, int exp, int reached, int rest, int money, int newEffects)
    {
        var (piece, orb) = (new EquipmentInstance(data.Domain) { Star = star }, new SynchroOrbInstance(data.Domain) { Star = star });
        // The start level goes in by reference and comes back as the level reached, so each helper
        // needs its own copy.
        var (a, b, most) = (level, level, EquipmentHelper.GetEquipmentMaxLevel(star));
        var more = EquipmentHelper.CalcLevelupResult(piece, exp, most, ref a, out var restOfPiece, out var costOfPiece);
        Assert.Equal((reached, rest, money, newEffects), (a, restOfPiece, costOfPiece, more));
        more = SynchroOrbHelper.CalcLevelupResult(orb, exp, most, ref b, out var restOfOrb, out var costOfOrb);
        Assert.Equal((reached, rest, money, newEffects), (b, restOfOrb, costOfOrb, more));
    }

    /// <summary>
    /// The worth rises with the stars, the level and the experience already held, and is the same
    /// for an orb as for a piece of equipment.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 0, 110)]
    [InlineData(3, 1, 30, 190)]
    [InlineData(2, 4, 0, 370)]
    public void Used_up_pieces_bring_what_went_into_them(int star, int level, int exp, int worth)
    {
        Assert.Equal(worth, EquipmentHelper.CalcEquipExp([new(data.Domain) { Star = star, Level = level, Exp = exp }]));
        Assert.Equal(worth, SynchroOrbHelper.CalcEquipExp([new(data.Domain) { Star = star, Level = level, Exp = exp }]));
    }

    [Fact]
    public void No_more_pieces_are_proposed_than_the_top_needs()
    {
        // Two stars end at level 4, so only one level is missing and a single piece is enough,
        // though six places are free.
        var target = new EquipmentInstance(data.Domain) { Star = 2, Level = 3 };
        var offered = Enumerable.Range(0, 6).Select(i => new EquipmentInstance(data.Domain) { Star = 2, Level = i < 4 ? 1 : 2 }).ToList();
        Assert.Single(EquipmentHelper.SelectSuggestUpgradeEquipments(target, offered, 6));
        target = new(data.Domain) { Star = 5 };
        // With five stars the top is far away, yet only the four pieces of level 1 are proposed
        // and the two of level 2 are left out.
        Assert.Equal(offered[..4], EquipmentHelper.SelectSuggestUpgradeEquipments(target, offered, 6));
        Assert.Equal(2, EquipmentHelper.SelectSuggestUpgradeEquipments(target, offered, 2).Distinct().Count());
        Assert.Empty(EquipmentHelper.SelectSuggestUpgradeEquipments(target, [], 6));
    }

    [Fact]
    public void Places_are_filled_with_the_least_stars_first()
    {
        var offered = new[] { 3, 3, 4, 2, 3, 4, 3, 3 }.Select(star => new EquipmentInstance(data.Domain) { Star = star, Level = 1 }).ToList();
        // The one piece of two stars and the five of three fill the six places, and both of four
        // stars stay out. The result keeps the order of the offer; it isn't sorted by stars.
        Assert.Equal([3, 3, 2, 3, 3, 3], EquipmentHelper.SelectSuggestUpgradeEquipments(new(data.Domain) { Star = 5 }, offered, 6).Select(piece => piece.Star));
    }

    [Fact]
    public void Good_pieces_are_not_proposed()
    {
        var offered = new[] { (5, 1), (5, 1), (3, 1), (2, 3), (2, 2), (2, 3) }.Select(piece => new EquipmentInstance(data.Domain) { Star = piece.Item1, Level = piece.Item2 }).ToList();
        // Of the two-star pieces only the one at level 2 is proposed, not those at level 3, and
        // the five-star ones stay out even at level 1.
        Assert.Equal([offered[4]], EquipmentHelper.SelectSuggestUpgradeEquipments(new(data.Domain) { Star = 5 }, offered, 6));
        Assert.Equal([offered[2]], EquipmentHelper.SelectSuggestUpgradeEquipments(new(data.Domain) { Star = 3 }, offered[..3], 6));
        Assert.Empty(EquipmentHelper.SelectSuggestUpgradeEquipments(new(data.Domain) { Star = 3 }, offered[..2], 6));
    }

    /// <summary>Each quality, from a locked card to the highest level.</summary>
    [Theory]
    [InlineData("N")]
    [InlineData("R")]
    [InlineData("SR")]
    [InlineData("SSR")]
    public void Cards_need_copies_and_money_for_each_level(string quality)
    {
        var card = Gamecard.GetAllCards().First(row => row.quality == quality && row.Type == GameCardType.HERO);
        Assert.False(data.CanUnlock(card.key!));
        data.AddGameCard(card.key!);
        Assert.True(data.CanUnlock(card.key!));
        // A card alone isn't enough: the hero must have been added before he can gain levels.
        Assert.False(data.CanLevelUp(card.key!));

        data.AddHero(card.key!);
        var hero = data.GetHeroByKey(card.key)!;
        // Runs through levels 1 to 14 and leaves the hero at 15, the top, for the checks after the
        // loop.
        for (hero.Level = 1; hero.Level < 15; hero.Level++)
        {
            // The price stands in the row of the level to be reached. At least one copy is set
            // even where the row asks for none; then one coin less, or one copy less than needed,
            // must each be enough to refuse.
            var next = GamecardUpgrade.GetByLevel(hero.Level + 1)!;
            (data.Money, data.GetGameCardByKey(card.key)!.Count) = (next.money, Math.Max(1, next.CardNeed(quality)));
            Assert.True(data.CanLevelUp(card.key!), $"{quality} {hero.Level}");
            data.Money--;
            Assert.False(data.CanLevelUp(card.key!));
            (data.Money, data.GetGameCardByKey(card.key)!.Count) = (next.money, next.CardNeed(quality) - 1);
            Assert.False(data.CanLevelUp(card.key!));
        }
        (data.Money, data.GetGameCardByKey(card.key)!.Count) = (int.MaxValue, 10_000);
        // At the top neither money nor copies help, and a hero already owned can't be unlocked
        // again.
        Assert.False(data.CanLevelUp(card.key!));
        Assert.False(data.CanUnlock(card.key!));
    }

    [Fact]
    public void New_equipment_has_different_effects_of_its_kind()
    {
        // The fixed seed makes the 200 rolls the same in each run.
        var random = new Random(5);
        for (var i = 0; i < 200; i++)
        {
            var roll = RV58.EquipmentGenerateLogic.GenerateEquipment("guiyan", random);
            // Quality is also the number of side effects; a repeated effect would make the
            // distinct count smaller.
            Assert.Equal(roll.Quality, roll.SubAttrs.Distinct().Count());
            Assert.InRange(roll.Quality, 1, 3);
            // Types 0 and 1 have a fixed main effect and never roll dart_p; for other types
            // neither is checked here.
            if (roll.Row.type < 2)
            {
                Assert.Equal(roll.Row.type == 0 ? "attack_p" : "hp_p", roll.MainAttr);
                Assert.DoesNotContain("dart_p", roll.SubAttrs);
            }
        }
    }
}

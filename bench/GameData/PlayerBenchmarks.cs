/*
 * Fills one player with cards, skills, heroes and equipment, then times hero stats, the check for
 * cards that can level up, and applying a difference to a second copy of the player. Fill also
 * prepares two difference texts, which the last of these and the JSON baseline take in turn.
 */
using System.Text.Json;
using GameDataTests;

namespace PlayerBench;

/// <summary>What screens ask of a player who has played for a year.</summary>
[MemoryDiagnoser]
public class PlayerBenchmarks
{
    private readonly GameData data = GameRows.NewPlayer();
    private readonly SPojoDomain<GameData> copy = SPojoDomain<GameData>.CreateSkyClient(SPojoContextCurrent.I, "NA");
    private readonly string[] differences = new string[2];
    private int next;

    [GlobalSetup]
    public void Fill()
    {
        var rows = Gamecard.GetAllCards().ToList();
        data.Money = 1_000_000;
        for (var i = 0; i < 300; i++)
        {
            // There are fewer rows than that: the rest are cards of rows that are gone.
            var key = i < rows.Count ? rows[i].key! : "card" + i;
            // Each of the 300 keys gets a card. Keys without a row get a skill object made
            // directly, and only keys with a row go through AddHero or AddSkill.
            data.GameCards.Add(new(data.Domain) { Key = key, Count = 3 });
            if (i >= rows.Count)
                data.Skills.Add(new(data.Domain) { Key = key, Level = 3 });
            else if (rows[i].Type == GameCardType.HERO)
                data.AddHero(key);
            else
                data.AddSkill(key);
        }
        for (var i = 0; i < 1500; i++)
        {
            var piece = new EquipmentInstance(data.Domain)
            {
                UUID = "piece" + i, Star = 4, Level = 5, TaozhuangBeanID = "guiyan", MainTrigger = new(data.Domain, false, "attack_p", "4"),
            };
            piece.SubTriggers.Add(new(data.Domain, false, "hp_p", "3"));
            data.Equipments.Add(piece);
        }
        // Hero i wears pieces 3i to 3i + 2, so pieces 0 to 23 are worn once each and 1476 stay
        // unworn. Fewer than eight heroes would fail here.
        for (var i = 0; i < 8; i++)
        {
            var hero = data.Heroes[i];
            (hero.Level, hero.Weapon, hero.Armor, hero.Accessory) = (10, data.Equipments[3 * i], data.Equipments[3 * i + 1], data.Equipments[3 * i + 2]);
        }
        var domain = data.Domain;
        // The copy loads the whole save before the differences are made, so it has the state they
        // start from. ClearSubmit follows so that the first one need not carry what was filled in
        // above.
        copy.LoadRoot(data.SaveStr());
        domain.ClearSubmit();
        // Eight levels, Money and Gold are the ten attributes: 11, 0 and 5 in the first text, 12,
        // 1 and 6 in the second.
        for (var i = 0; i < differences.Length; i++)
        {
            for (var hero = 0; hero < 8; hero++)
                data.Heroes[hero].Level = 11 + i;
            (data.Money, data.Gold) = (i, i + 5);
            differences[i] = domain.GenerateSubmitStr()!;
        }
    }

    [Benchmark]
    public int StatsOfEightHeroes()
    {
        var sum = 0;
        for (var i = 0; i < 8; i++)
            sum += FinalHeroInstanceFactory.Generate(data.Heroes[i], null, 20).Dps;
        return sum;
    }

    [Benchmark]
    public bool BadgesOfTheLobby() => data.HasCardCanLevelUp();

    /// <summary>
    /// Taking the texts in turn gives the copy new values in each call instead of those it already
    /// has.
    /// </summary>
    [Benchmark]
    public void DifferenceOfTenAttributes() => copy.DiffUpdate(differences[next++ % 2]);

    /// <summary>The yardstick: the platform reads the same text.</summary>
    [Benchmark(Baseline = true)]
    public void ReadDifferenceOnly() => JsonDocument.Parse(differences[next++ % 2]).Dispose();
}

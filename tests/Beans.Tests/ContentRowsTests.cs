/*
 * Tests the content rows and the reader that loads them, RowFiles.Read, which takes a folder of
 * YAML files and the ordered list of row types. One test reads the real rows and follows
 * references between them, another feeds small broken files and looks at the messages, and the
 * last pins the order of the types. Folder and types are static and shared; the broken files go to
 * temporary folders, so the real rows stay untouched.
 */
using System.Reflection;
using System.Text;
using KXFrameWork.ConfigTable.Rows;

namespace Beans.Tests;

public class ContentRowsTests
{
    private static readonly string folder =
        typeof(ContentRowsTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "Rows").Value!;

    /// <summary>
    /// The order carries meaning, as the last test shows: a type is known by its position in this
    /// list.
    /// </summary>
    private static readonly IReadOnlyList<Type> types = KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrderedNew();

    [Fact]
    public void The_game_has_rows_of_each_kind_that_it_needs()
    {
        var rows = RowFiles.Read(folder, types);
        Assert.Equal(101, rows[typeof(CriticalCDataBean)].Count);
        // A card's key must also be the key of what it stands for: a hero for HERO, otherwise a
        // skill. A hero needs a battle role of the same key besides. Cards of type 0 are left out.
        foreach (var card in rows[typeof(Gamecard)].Values.Cast<Gamecard>().Where(card => card.type != 0))
        {
            Assert.Contains(card.key!, rows[card.Type == GameCardType.HERO ? typeof(Hero) : typeof(Skill)].Keys);
            if (card.Type == GameCardType.HERO)
                Assert.Contains(card.key!, rows[typeof(BattleRoleBean)].Keys);
        }
        Assert.NotEmpty(((InfiniteAreaBean)rows[typeof(InfiniteAreaBean)]["1"]).Floors!);
    }

    /// <summary>
    /// Places are (line,column), both counted from 1, and point at the smallest thing at fault. In
    /// "- {key: a, level: high}" the value starts at column 19, hence (1,19); an unknown member is
    /// placed at its name, and a row that can't be used at its brace. Nested floors share one set
    /// of keys across areas, so the same Id in a second area is refused.
    /// </summary>
    [Theory]
    [InlineData("Hero", "- {key: a}\n- {key: a}", "“a”")]
    [InlineData("Hero", "- {key: a}\n- {kye: b}", "Hero.yaml(2,4): error CONTENT: Hero b has no member kye")]
    [InlineData("Hero", "- {key: a}\n- {key: b}\n\t- {key: c}", "Hero.yaml(3,1): error CONTENT")]
    [InlineData("Item", "- {key: a, level: high}", "Item.yaml(1,19): error CONTENT: Item a.level takes a whole number, not \"high\"")]
    [InlineData("Item", "- {showname: a}", "no key")]
    [InlineData("BattleLevelFactorBean", "- {Key: 生命, Val: 1|2}\n- {Key: 生命重, Val: 1|x|3}", "(2,3): error CONTENT: BattleLevelFactorBean 生命重 can't be used")]
    [InlineData("PlayerUpgrade", "- {level: 1, soulRate: \"1,5\"}", "takes a number, not \"1,5\"")]
    [InlineData("InfiniteAreaBean", "- {Id: \"1\", Floors: [{Id: \"1\"}]}\n- {Id: \"2\", Floors: [{Id: \"1\"}]}", "(2,22): error CONTENT: InfiniteFloorBean “1” stands here for the second time")]
    [InlineData("KeyValuesBean", "- {key: a}\n- {key: new_money, type: int, value: 2o00}", "(2,3): error CONTENT: KeyValuesBean new_money can't be used")]
    [InlineData("KeyValuesBean", "- {key: new_money, type: nonsense, value: 2000}", "KeyValuesBean new_money can't be used")]
    [InlineData("InfiniteAreaBean", "- {Id: \"1\", Floors: [{Id: \"1\", EnemyDPSFactor: 1}]}", "(1,22): error CONTENT: InfiniteAreaBean 1.Floors[0].EnemyHpFactor must be set")]
    [InlineData("InfiniteAreaBean", "- {Id: \"1\", Floors: [{AreaId: \"1\"}]}", "(1,22): error CONTENT: InfiniteAreaBean 1.Floors[0] has no key")]
    [InlineData("Item", "- {key: a}\n---\n- {key: b}", "Item.yaml(2,1): error CONTENT")]
    [InlineData("Item", "- {key: \u0001}", "Item.yaml(1,1): error CONTENT: this is no text in UTF-8")]
    [InlineData("Horse", "- {key: a}", "Horse.yaml")]
    public void Mistakes_are_told_with_their_place(string type, string text, string told)
    {
        // The folder holds nothing but the one file, whose name tells the reader the row type;
        // "Horse" is refused because no type is called so.
        var wrong = Directory.CreateTempSubdirectory("rows");
        try
        {
            // The first letter of all stands for a byte that no text has.
            File.WriteAllBytes(Path.Combine(wrong.FullName, type + ".yaml"), [.. text.SelectMany(letter => letter == '\u0001' ? [0xB0] : Encoding.UTF8.GetBytes([letter]))]);
            // Throws accepts exactly this exception type, so a parser's own exception that slips
            // through fails the test. Only a part of the message is compared.
            Assert.Contains(told, Assert.Throws<InvalidDataException>(() => RowFiles.Read(wrong.FullName, types)).Message);
        }
        finally
        {
            wrong.Delete(true);
        }
    }

    /// <summary>
    /// Take(41) leaves types appended later out of the comparison. Inserting, removing, renaming or
    /// moving one of the first 41 fails.
    /// </summary>
    [Fact]
    public void Stored_tables_know_types_by_their_place()
    {
        // Appending is fine; anything else makes tables of earlier versions unreadable.
        Assert.Equal("BattleLevelFactorBean BattleRoleBean BattleRoleDefineVar BattleCustomDataBean BattleCustomDefineVar BattleSettingBean "
            + "BattleFieldDataBean BattleCardAIScoreBean CriticalCDataBean Gamecard GamecardUpgrade Item Hero PrayBean PlayerUpgrade Skill "
            + "InfiniteAreaBean InfiniteFloorBean RoleConfig RpgStoryBean RpgChapterBean RpgSceneBean TaozhuangBean EquipmentBean TriggerDelegate "
            + "SynchroOrbBean TriggerBean MainTriggerLevelValue ArgvArray GuideBean KeyValuesBean Achievement RoguelikeEventBean RoguelikeShopBean "
            + "RecordBean RoguelikeAchievement RoguelikeEnhancement RoguelikeRoundInfo RoguelikeShopItemBean RoguelikeTreasureBean FarmFieldBean",
            string.Join(' ', types.Take(41).Select(type => type.Name)));
    }
}

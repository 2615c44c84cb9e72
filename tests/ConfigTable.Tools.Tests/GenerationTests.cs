/*
 * Runs the whole way from workbooks to the encrypted table files and loads those back as the game
 * would. The constructor sets up one reg file, two workbooks, an index and a bundle "some" that
 * includes only the second workbook. Tests call Generate, read rows with Load, and compare
 * snapshots from Written through ChangedSince to see which files a run touched. They depend on
 * file times, so Book sets those by hand.
 */
using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace ConfigTable.Tools.Tests;

public sealed class GenerationTests : IDisposable
{
    private readonly DesignFolder folder = new();
    private readonly CTContext tables = RowTypes.NewTables();

    public GenerationTests()
    {
        Xls2XMLG.Link();
        // The price falls back to 9. Gems are split at commas and each gem at "#", so "1,2.5"
        // gives two gems of sizes 1 and 2.5.
        folder.RegFile("Sword.xml", """
            <bean name="sword"><variable name="id" fromCol="编号" notNull="true"/><variable name="price" fromCol="价格" defaultValue="9"/>
            <variable type="collection" fromCol="宝石" split=","><bean name="gem" split="#"><variable name="size" fromIndex="0"/></bean></variable></bean>
            """);
        folder.Pairs(("Sword.xml", "Sword.xlsx"), ("Sword.xml", "more/Sword.xlsx"));
        Book("Sword.xlsx", "a", 5);
        // With no price in the workbook, row "b" shows the default.
        Book("more/Sword.xlsx", "b", null);
        folder.Root.Sub("valuebundle/some.xml").WriteAllText("<root><include file='more/Sword.xlsx'/></root>");
    }

    public void Dispose() => folder.Dispose();

    private string Out => folder.Root.Sub("out");

    private void Book(string name, string id, double? price, int minutesAgo = 10)
    {
        folder.Workbook(name, ("兵器", [["编号", "价格", "宝石"], [id, price, "1,2.5"]]));
        // A rewritten workbook must carry another time than its first version, even when both are
        // written within moments. Hence 10 minutes ago at first and 5 for the change.
        File.SetLastWriteTimeUtc(folder.Excel.Sub(name), DateTime.UtcNow.AddMinutes(-minutesAgo));
    }

    private void Generate(bool force = false) =>
        BeanDictFacadeTools.GenDataInEditor(tables, folder.Reg, folder.Root, folder.Root.Sub("temp"), Out, "", force);

    /// <summary>
    /// Reads with a fresh set of tables, so nothing left over from generating can make a row
    /// appear. Gives null if the file has no such row.
    /// </summary>
    private Sword? Load(string file, string id) =>
        new ConfigTableBasic(RowTypes.NewTables()).LoadFromBytesCrypted(Out.Sub(file).ReadAllBytes(), listVer: true, null).Get<Sword>(id);

    private Dictionary<string, DateTime> Written() => folder.Root.GetAllFiles().ToDictionary(static file => file.FullName, static file => file.LastWriteTimeUtc);

    /// <summary>
    /// A file that is new since the snapshot counts as changed, because its missing time is read as
    /// the default date. Deleted files don't show up.
    /// </summary>
    private List<string> ChangedSince(Dictionary<string, DateTime> before) =>
        [.. Written().Where(file => before.GetValueOrDefault(file.Key) != file.Value).Select(file => folder.Root.GetRelativePath(file.Key))];

    [Fact]
    public void Workbooks_become_tables_that_the_game_loads()
    {
        Generate();
        var sword = Load("listver_kxframework_cevalues.bytes", "a")!;
        Assert.Equal((5, 1f, 2.5f), (sword.price, sword.Gems![0].size, sword.Gems[1].size));
        Assert.Equal(9, Load("listver_kxframework_cevalues.bytes", "b")!.price);
        // Row "a" comes from the workbook that the bundle doesn't include.
        Assert.Null(Load("listver_kxframework_cevalues_some.bytes", "a"));
        Assert.NotNull(Load("listver_kxframework_cevalues_some.bytes", "b"));

        var before = Written();
        Generate();
        // With unchanged input a second run writes nothing at all below the root, temporary files
        // included.
        Assert.Empty(ChangedSince(before));

        Book("Sword.xlsx", "a", 6, minutesAgo: 5);
        Generate();
        Assert.Equal(6, Load("listver_kxframework_cevalues.bytes", "a")!.price);
        var changed = ChangedSince(before);
        // Only the XML of the touched workbook is written again; the other XML and the bundle
        // without that workbook keep their times.
        Assert.Contains("temp/Scripts/Sword.xml", changed);
        Assert.DoesNotContain("temp/Scripts/more_Sword.xml", changed);
        Assert.DoesNotContain("temp/values/values_some.bytes", changed);
    }

    [Fact]
    public void Another_language_has_whole_rows_of_its_own()
    {
        // The workbook for English is indexed like any other. Its place under "Localization/en"
        // and the bundle "some_en" tie it to the language.
        folder.Pairs(("Sword.xml", "Sword.xlsx"), ("Sword.xml", "more/Sword.xlsx"), ("Sword.xml", "more/Localization/en/Sword_hotfix.xlsx"));
        folder.Root.Sub("valuebundle/some_en.xml").WriteAllText("<root><include file='more/Localization/en/Sword_hotfix.xlsx'/></root>");
        folder.Workbook("more/Localization/en/Sword_hotfix.xlsx", ("兵器", [["编号", "价格"], ["b", 3.0]]));
        Generate();
        Assert.Equal(9, Load("listver_kxframework_cevalues.bytes", "b")!.price);
        var sword = Load("listver_kxframework_cevalues_some_en.bytes", "b")!;
        // The English workbook gives only the price 3 and has no gem column; the gems come from
        // the base row. The base table keeps its price of 9.
        Assert.Equal((3, 2.5f), (sword.price, sword.Gems![1].size));
    }

    [Fact]
    public void A_mistake_leaves_the_shipped_files_as_they_were()
    {
        Generate();
        var before = Out.Sub("listver_kxframework_cevalues.bytes").ReadAllBytes();
        // The price is an int, so this text can't be converted and the run throws before the
        // shipped file is replaced.
        folder.Workbook("Sword.xlsx", ("兵器", [["编号", "价格"], ["a", "很多"]]));
        Assert.ThrowsAny<Exception>(() => Generate());
        Assert.Equal(before, Out.Sub("listver_kxframework_cevalues.bytes").ReadAllBytes());
        // Without an index this entry point neither throws nor touches the shipped file.
        File.Delete(folder.Index);
        Generate();
        Assert.Equal(before, Out.Sub("listver_kxframework_cevalues.bytes").ReadAllBytes());
    }

    [Fact]
    public void Other_row_types_make_all_files_anew()
    {
        Generate();
        var mark = folder.Root.Sub("temp/Cache/KXConfigTable/_PBSerDefined.txt");
        Assert.Contains("Sword", mark.ReadAllText());
        // The mark lists the row types of the last run. Another name in it looks to the next run
        // like a changed set of types.
        mark.WriteAllText("Axe");
        File.SetLastWriteTimeUtc(folder.Root.Sub("temp/values/values.bytes"), DateTime.UtcNow.AddDays(-1));
        Generate();
        Assert.True(Out.Sub("listver_kxframework_cevalues.bytes").LastWriteTimeUTC() > DateTime.UtcNow.AddHours(-1));
    }
}

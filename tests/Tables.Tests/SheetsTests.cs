/*
 * Checks the way from what designers write, workbooks or YAML rows, to the encrypted tables that
 * the game loads. The constructor lays out a small project in a temporary directory: a description
 * of the item table, an index that feeds it from two workbooks, and the workbooks themselves. Make
 * builds the tables, Load reads them back, and Told collects the lines of the error messages when
 * a build fails. Tests change single files and build again, so the order of the steps within a
 * test matters.
 */
using ConfigTable.Tools.Tests;
using KXFrameWork.ConfigTable.Inner;
using KXFrameWork.ConfigTable.Rows;
using MLib.Files;
using RV58.Bean;

namespace Tables.Tests;

public sealed class SheetsTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("tables-tests").FullName;

    /// <summary>
    /// Runs once, before the first instance is built, because building and loading the encrypted
    /// tables need a bound key.
    /// </summary>
    static SheetsTests() => Solo<IHasTDESLocalKey>.Bind(new ShippedFileKey(null));

    public SheetsTests()
    {
        root.Sub("reg/Item.xml").WriteAllText("""
            <bean name="item"><variable name="key" fromCol="编号" notNull="true"/><variable name="type" fromCol="类型" defaultValue="1"/></bean>
            """);
        // Both workbooks feed the same table, so their keys must differ from each other.
        root.Sub("valuebundle/INDEX.xml").WriteAllText("""
            <root><convert reg="Item.xml" from="a.xlsx" need_translate="false"/><convert reg="Item.xml" from="b.xlsx" need_translate="false"/></root>
            """);
        Book("a.xlsx", ["jian", 2.0]);
        // The empty cell makes the type fall back to its default of 1, which the first test
        // checks.
        Book("b.xlsx", ["dao", null]);
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    /// <summary>
    /// Puts the header before the given rows, so the first of them is row 2 of the sheet. Writing a
    /// name again replaces the workbook.
    /// </summary>
    private void Book(string name, params object?[][] rows) =>
        TestWorkbook.Write(root.Sub("excel").Sub(name), ("物品", [["编号", "类型"], .. rows]));

    private string Make() => new Sheets(GameTables.New(), root, root.Sub("work"), root.Sub("out")).Make(force: false);

    /// <summary>
    /// Make has to fail here. One problem can hold several lines, which are split so that tests can
    /// compare them singly.
    /// </summary>
    private string[] Told() => [.. Problems.Of(Assert.ThrowsAny<Exception>(Make)).SelectMany(static text => text.Split('\n'))];

    private static ConfigTableBasic Load(string file) =>
        new ConfigTableBasic(GameTables.New()).LoadFromBytesCrypted(file.ReadAllBytes(), listVer: true, null);

    [Fact]
    public void Workbooks_of_designers_become_tables_of_the_game()
    {
        Assert.EndsWith("已更新", Make());
        // Nothing has changed since the first build and force is false, so the second one has
        // nothing to do.
        Assert.Equal("没有变化", Make());
        var tables = Load(root.Sub("out/listver_kxframework_cevalues.bytes"));
        Assert.Equal((2, 1), (tables.Get<Item>("jian")!.type, tables.Get<Item>("dao")!.type));
    }

    [Fact]
    public void Who_asks_for_other_formats_gets_them_too()
    {
        KXRuntimeOptions.Set("GenCTV4");
        KXRuntimeOptions.Set("GenCTV4Full");
        try
        {
            Make();
        }
        finally
        {
            // Options set here would outlast the test, so they are taken back even when Make
            // throws.
            KXRuntimeOptions.UnSet("GenCTV4");
            KXRuntimeOptions.UnSet("GenCTV4Full");
        }
        Assert.True(root.Sub("out").Sub("listtrump_kxframework_cevalues.bytes").ExistsAsFile());
        Assert.True(root.Sub("out").Sub("listtrumpfull_kxframework_cevalues.bytes").ExistsAsFile());
    }

    [Fact]
    public void Designers_are_told_what_to_mend()
    {
        Book("b.xlsx", ["dao", "刀"]);
        Assert.Equal(["Item.xml : 这些地方要改：", "b.xlsx 表[物品] 第2行 [类型]列 B2：“刀”不是整数"], Told());
        Book("b.xlsx", ["dao", 1.0], ["jian", 1.0]);
        // The key is unique within each workbook but not across the two, and the message names
        // both.
        Assert.Equal(["Item 的键 [jian] 在 a.xlsx 和 b.xlsx 里都有"], Told());
        Book("b.xlsx", ["dao", 1.0]);
        // After the failed builds a mended workbook must build without an exception.
        Make();

        root.Sub("excel/b.xlsx").WriteAllText("no workbook");
        Assert.StartsWith("不能读取工作簿 [b.xlsx]", Assert.Single(Told()));
        // The broken workbook is left as it is. Only the table's description is reported now, and
        // after the next step only the index, so each problem hides those further down the line.
        root.Sub("reg/Item.xml").WriteAllText("<bean><varia");
        Assert.All(Told(), static text => Assert.StartsWith("Item.xml : ", text));
        root.Sub("valuebundle/INDEX.xml").WriteAllText("<root><convert");
        Assert.Contains("INDEX.xml：", Assert.Single(Told()));
    }

    [Fact]
    public void Lists_of_rows_become_tables_of_the_game()
    {
        root.Sub("rows/Item.yaml").WriteAllText("- {key: jian, type: 2}");
        Assert.Equal(1, ShippedRows.Make(GameTables.New(), root.Sub("rows"), root.Sub("rows.bytes")));
        Assert.Equal(2, Load(root.Sub("rows.bytes")).Get<Item>("jian")!.type);
        root.Sub("rows/Item.yaml").WriteAllText("- {key: jian, typo: 2}");
        // The table has no member "typo", so the build fails, and the output of the earlier one
        // must remain readable.
        Assert.Throws<InvalidDataException>(() => ShippedRows.Make(GameTables.New(), root.Sub("rows"), root.Sub("rows.bytes")));
        Assert.NotNull(Load(root.Sub("rows.bytes")).Get<Item>("jian"));
    }

    [Fact]
    public void Other_rows_can_change_single_members_of_them()
    {
        root.Sub("rows/Item.yaml").WriteAllText("- {key: jian, type: 2, desc: 剑}\n- {key: dao, type: 1}");
        // The changes name only the key and what differs. The other members keep their value from
        // the base rows, and a key that is new there adds a row.
        root.Sub("changes/Item.yaml").WriteAllText("- {key: jian, desc: 青锋}\n- {key: qiang, type: 3}");
        root.Sub("rows/FarmFieldBean.yaml").WriteAllText("- {id: wulin, EnemyHpFactor: 1.5, EnemyDPSFactor: 1, EnemySpiritFactor: 1}");
        root.Sub("changes/FarmFieldBean.yaml").WriteAllText("- {id: wulin, showname: 武林}");
        ShippedRows.Make(GameTables.New(), root.Sub("rows"), root.Sub("rows.bytes"));
        // The base rows are passed along so that a changed row can leave out members, as the
        // second table does with its three factors.
        ShippedRows.Make(GameTables.New(), root.Sub("changes"), root.Sub("changes.bytes"), changed: root.Sub("rows"));
        var tables = Load(root.Sub("rows.bytes")).UpdateFromBytesCrypted(root.Sub("changes.bytes").ReadAllBytes(), listVer: true, "changes");
        // The type 2 comes from the base and the description from the change, which shows that the
        // rows are merged and not replaced.
        Assert.Equal((2, "青锋"), (tables.Get<Item>("jian")!.type, tables.Get<Item>("jian")!.desc));
        Assert.Equal((1, 3), (tables.Get<Item>("dao")!.type, tables.Get<Item>("qiang")!.type));
        Assert.Equal((1.5, "武林"), (tables.Get<FarmFieldBean>("wulin")!.EnemyHpFactor, tables.Get<FarmFieldBean>("wulin")!.showname));
    }
}

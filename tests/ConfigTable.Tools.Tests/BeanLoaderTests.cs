/*
 * Converts small Excel workbooks to XML under the rules of a reg file and compares the result. A
 * test writes workbooks and a reg file into its own DesignFolder, calls Convert, and reads the XML
 * or the exception. The reg file names the workbook, the element for a row and the source of each
 * member. Failures come wrapped, so tests look at InnerException. Options and warnings belong to
 * one test but last over all its calls, so the order of calls within a test matters.
 */
using MLib.Files;

namespace ConfigTable.Tools.Tests;

public sealed class BeanLoaderTests : IDisposable
{
    private readonly DesignFolder folder = new();
    private readonly List<string> warnings = [];
    private readonly ConvertOptions options = new();

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// True means that the XML was written, false that it was left as it is.
    /// </summary>
    private bool Convert(string reg, bool force = false) => BeanLoader.Convert(
        options, folder.Reg.Sub(reg), folder.Excel, folder.Xml, force, null, (_, text) => warnings.Add(text), null, null);

    /// <summary>
    /// Parsing and printing again evens out the indentation, so elements, attributes, their order
    /// and their values are compared.
    /// </summary>
    private static string Normal(string xml) => System.Xml.Linq.XDocument.Parse(xml).ToString();

    [Fact]
    public void Members_come_from_cells_constants_other_tables_numbered_columns_and_texts()
    {
        // The first sheet is the main table, and main_更多 adds rows to it. 阵营 is no part of it and
        // is only looked up by a foreign key.
        folder.Workbook("items/Hero.xlsx",
            ("侠客", [["编号", "名字", "攻", "掉落", "技1", "技1级", "技2", "技2级", "阵营"],
                ["h1", "石磐", 12.0, "a,1\nb,2", "拳", 1.0, "盾", 2.0, "谷"],
                [null, "无编号", 1.0],
                ["h2", "闻笙", null, "c", "琴", null, null, null, "渡"]]),
            ("main_更多", [["编号", "名字"], ["h3", "祁野"]]),
            ("阵营", [["名", "说明"], ["谷", "七家"], ["谷", "旧约"], ["山", "寨"]]));
        folder.Workbook("Tag.xlsx", ("标签", [["谁", "标"], ["h2", "乐"]]));
        // The split "\n" stands here as a backslash and an n, and the loader takes it as a line
        // break. [index] runs from fromIndex to endIndex, both included. 阵营.名 is a column of a
        // sheet in the same workbook, [Tag.xlsx]谁 one in another workbook; foreignRef names the
        // column of the main row whose value is looked up.
        folder.RegFile("Hero.xml", """
            <bean name="hero" from="items\Hero.xlsx">
              <variable name="id" fromCol="编号" notNull="true"/>
              <variable name="show" fromCol="名字"/>
              <variable name="atk" fromCol="攻" defaultValue="5"/>
              <variable name="kind" value="K"/>
              <variable name="gone" fromCol="没有的列"/>
              <variable name="drops" type="collection" fromCol="掉落" split="\n">
                <bean name="drop" split=","><variable name="key" fromIndex="0"/><variable name="n" fromIndex="1" defaultValue="9"/></bean>
              </variable>
              <variable type="collection" fromIndex="1" endIndex="2">
                <bean name="skill"><variable name="key" fromCol="技[index]" notNull="true"/><variable name="level" fromCol="技[index]级" defaultValue="1"/></bean>
              </variable>
              <variable name="camp" type="collection" foreignKey="阵营.名" foreignRef="main.阵营">
                <bean name="info"><variable name="text" fromCol="说明"/></bean>
              </variable>
              <variable name="tags" type="collection" foreignKey="[Tag.xlsx]谁" foreignRef="编号">
                <bean name="tag"><variable name="t" fromCol="标"/></bean>
              </variable>
            </bean>
            """);
        // The second sheet has only some of the columns.
        var missing = Assert.Throws<Exception>(() => Convert("Hero.xml"));
        // Of the columns that this sheet lacks, 技1 is the first that a notNull variable reads.
        Assert.Contains("[main_更多]没有列 [技1]", missing.InnerException!.Message);

        folder.Workbook("items/Hero.xlsx",
            ("侠客", [["编号", "名字", "攻", "掉落", "技1", "技1级", "技2", "技2级", "阵营"],
                ["h1", "石磐", 12.0, "a,1\nb,2", "拳", 1.0, "盾", 2.0, "谷"],
                [null, "无编号", 1.0],
                ["h2", "闻\n笙", null, "c", "琴", null, null, null, "渡"]]),
            ("阵营", [["名", "说明"], ["谷", "七家"], ["谷", "旧约"], ["山", "寨"]]));
        // The failed run may have warned already, and the count below is meant for the next run
        // alone.
        warnings.Clear();
        Assert.True(Convert("Hero.xml"));
        // The row without 编号 is left out, as id is notNull, and h2 gets no second skill for the
        // same reason. "a,1\nb,2" splits into two drops and then into key and n; "c" has no second
        // part, so n is 9. Whole numbers lose their fraction, 12.0 to 12. 谷 matches two rows of 阵营
        // and 渡 none, which leaves camp empty. Skills stand directly in the hero because their
        // collection has no name.
        Assert.Equal(Normal("""
            <root>
              <hero id="h1" show="石磐" atk="12" kind="K">
                <drops><drop key="a" n="1"/><drop key="b" n="2"/></drops>
                <skill key="拳" level="1"/><skill key="盾" level="2"/>
                <camp><info text="七家"/><info text="旧约"/></camp>
                <tags/>
              </hero>
              <hero id="h2" show="闻&#10;笙" atk="5" kind="K">
                <drops><drop key="c" n="9"/></drops>
                <skill key="琴" level="1"/>
                <camp/>
                <tags><tag t="乐"/></tags>
              </hero>
            </root>
            """), Normal(folder.ReadXml("items_Hero.xml")));
        Assert.StartsWith("Excel里面没有此列：[没有的列]", Assert.Single(warnings));
    }

    [Fact]
    public void A_missing_numbered_column_costs_the_other_numbers_nothing()
    {
        // There is no v3, though endIndex is 3. Without notNull the third element stays, empty,
        // and the first two keep their values.
        folder.Workbook("a.xlsx", ("a", [["v1", "v2"], ["1", "2"], ["3", "4"]]));
        folder.RegFile("a.xml", """
            <bean name="a" from="a.xlsx"><variable name="l" type="collection" fromIndex="1" endIndex="3">
              <bean name="i"><variable name="v" fromCol="v[index]"/></bean></variable></bean>
            """);
        Convert("a.xml");
        Assert.Equal(Normal("""<root><a><l><i v="1"/><i v="2"/><i/></l></a><a><l><i v="3"/><i v="4"/><i/></l></a></root>"""),
            Normal(folder.ReadXml("a.xml")));
        // Both rows lack v3, but the warning comes once.
        Assert.Single(warnings);
    }

    [Fact]
    public void A_column_may_stand_in_later_sheets_alone()
    {
        // Sheet a lacks 立绘 and main_b has it, so the row from a just goes without art.
        folder.Workbook("a.xlsx", ("a", [["k"], ["1"]]), ("main_b", [["k", "立绘"], ["2", "x"]]));
        folder.RegFile("a.xml", """<bean name="a" from="a.xlsx"><variable name="k" fromCol="k"/><variable name="art" fromCol="立绘"/></bean>""");
        Convert("a.xml");
        Assert.Equal(Normal("""<root><a k="1"/><a k="2" art="x"/></root>"""), Normal(folder.ReadXml("a.xml")));
    }

    [Fact]
    public void Rows_of_a_hot_fix_say_what_they_change_and_clear()
    {
        // Nothing in the reg file asks for a hot fix; the workbook's name sets it apart. A cell
        // with ▲ clears the member, and an empty one leaves it unchanged.
        folder.Workbook("ItemHotfix.xlsx", ("a", [["key", "name", "cost", "drops"],
            ["k1", "新名", null, "▲"], ["k2", "▲", 3.0, "x"], ["k3"]]));
        folder.RegFile("a.xml", """
            <bean name="item" from="ItemHotfix.xlsx">
              <variable name="key" fromCol="key"/><variable name="name" fromCol="name" defaultValue="无名"/>
              <variable name="cost" fromCol="cost"/><variable name="extra" fromCol="没有"/>
              <variable name="drops" type="collection" fromCol="drops" split=","><bean name="drop" split="#"><variable name="k" fromIndex="0"/></bean></variable>
            </bean>
            """);
        Convert("a.xml");
        // k1 has an empty cost, which is in neither list, and ▲ under drops, which is in
        // ClearFields. k2 clears name and doesn't get the default 无名, nor does k3, whose name is
        // empty: a default would overwrite the value in the game. Collections come before
        // attributes in HotFixFields, hence drops/key/cost.
        Assert.Equal(Normal("""
            <root>
              <item key="k1" name="新名" _KXFrameWork_Inner_HotFixFields="key/name" _KXFrameWork_Inner_ClearFields="drops" _KXFrameWork_Inner_HotFix="1"/>
              <item key="k2" cost="3" _KXFrameWork_Inner_HotFixFields="drops/key/cost" _KXFrameWork_Inner_ClearFields="name" _KXFrameWork_Inner_HotFix="1"><drops><drop k="x"/></drops></item>
              <item key="k3" _KXFrameWork_Inner_HotFixFields="key" _KXFrameWork_Inner_HotFix="1"/>
            </root>
            """), Normal(folder.ReadXml("ItemHotfix.xml")));
        // The column 没有 is missing, yet a hot fix gives no warning for it.
        Assert.Empty(warnings);
    }

    [Fact]
    public void Converts_only_what_changed_and_keeps_the_old_file_when_that_fails()
    {
        var book = folder.Excel.Sub("a.xlsx");
        var xml = folder.Xml.Sub("a.xml");
        // Sets the workbook's time by hand, so the test needn't wait for the clock to move.
        void Write(string value, int minutesAgo)
        {
            folder.Workbook("a.xlsx", ("a", [["v"], [value]]));
            File.SetLastWriteTimeUtc(book, DateTime.UtcNow.AddMinutes(-minutesAgo));
        }

        folder.Workbook("b.xlsx", ("b", [["k", "t"]]));
        folder.RegFile("a.xml", """
            <bean name="a" from="a.xlsx"><variable name="v" fromCol="v"/>
            <variable name="b" type="collection" foreignKey="[b.xlsx]k" foreignRef="v"><bean name="b"><variable name="t" fromCol="t"/></bean></variable></bean>
            """);
        // Both get a fixed old time, so that at first only the time of a.xlsx changes.
        foreach (var file in (string[])[folder.Excel.Sub("b.xlsx"), folder.Reg.Sub("a.xml")])
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddMinutes(-60));
        Write("1", 10);
        Assert.True(Convert("a.xml"));
        Assert.False(Convert("a.xml"));
        Assert.True(Convert("a.xml", force: true));

        // The time goes back from 10 to 20 minutes ago and the file is converted all the same: a
        // different time is enough, it needn't be a later one.
        Write("2", 20);                                             // an older copy
        Assert.True(Convert("a.xml"));
        Assert.Contains("v=\"2\"", xml.ReadAllText());
        File.SetLastWriteTimeUtc(folder.Excel.Sub("b.xlsx"), DateTime.UtcNow.AddMinutes(-30));
        Assert.True(Convert("a.xml"));                              // one that it refers to
        // The record of the last conversion lies under _ts; once it is gone, the next call
        // converts.
        File.Delete(folder.Xml.Sub("_ts/a.xml-a.reg.ts"));
        Assert.True(Convert("a.xml"));

        // A changed time on the XML itself counts only with UserModifiedAsExpired, which stays on
        // for the rest of the test.
        File.SetLastWriteTimeUtc(xml, DateTime.UtcNow.AddMinutes(1));
        Assert.False(Convert("a.xml"));
        options.UserModifiedAsExpired = true;
        Assert.True(Convert("a.xml"));

        // The workbook is now unreadable, so converting throws, and the XML must still have the
        // value 2 from before.
        File.WriteAllText(book, "no workbook");
        Assert.StartsWith("不能读取工作簿 [a.xlsx]", Assert.Throws<Exception>(() => Convert("a.xml")).InnerException!.Message);
        Assert.Contains("v=\"2\"", xml.ReadAllText());
        File.Delete(book);
        Assert.Contains("XLS文件不存在", Assert.ThrowsAny<Exception>(() => Convert("a.xml")).InnerException!.Message);
        // A missing workbook now gives false where it threw a moment ago.
        options.IgnoreNonExistFile = true;
        Assert.False(Convert("a.xml"));
    }

    [Fact]
    public void An_author_is_told_each_cell_that_has_to_be_mended()
    {
        // With a type bound to the element name sword, cells are checked against its members, such
        // as a whole number for price. Tests that leave RowTypes alone get no such check.
        options.RowTypes = new(ContainerImpl.CreateContainer("check"));
        options.RowTypes.Bind("sword", typeof(Sword));
        folder.RegFile("a.xml", """
            <bean name="sword" from="a.xlsx">
              <variable name="id" fromCol="编号"/><variable name="price" fromCol="价格"/><variable name="colour" fromCol="编号"/>
              <variable type="collection" fromCol="宝石" split=","><bean name="gem" split="#"><variable name="size" fromIndex="0"/></bean></variable>
            </bean>
            """);
        // Row 1 is the header, so the first sword is row 2. The empty row is skipped but still
        // counted, which puts the second a in row 5. 5.0 passes as a whole number, 2.5 doesn't.
        folder.Workbook("a.xlsx", ("兵器", [["编号", "价格", "宝石"], ["a", 5.0, "1,2"], ["b", 2.5, "1,大"], [], ["a", null, "3"], [null, 7.0, "3"]]));
        var told = Assert.IsType<BeanLoaderException>(Assert.Throws<Exception>(() => Convert("a.xml")).InnerException).Message;
        // All faults come in one exception, in the order of the rows, so an author can mend them
        // in one go. A bad cell is named by its address, B3 for the second column in row 3. The
        // repeated key also names the row that had it first.
        Assert.Equal(
        [
            "a.xml : 这些地方要改：",
            "a.xlsx 表[兵器] 第3行 [价格]列 B3：“2.5”不是整数",
            "a.xlsx 表[兵器] 第3行 [宝石]列 C3：“大”不是数",
            "a.xlsx 表[兵器] 第5行 [价格]列 B5：空着，要填整数",
            "a.xlsx 表[兵器] 第5行：键 [a] 已经在a.xlsx 表[兵器] 第2行",
            "a.xlsx 表[兵器] 第6行：没有键",
        ], told.Split('\n'));
        // A variable without a member in the row type only warns; it isn't among the faults above.
        Assert.StartsWith("行类型没有成员 [sword.colour]", Assert.Single(warnings));
        // Nothing is written when a cell is refused, not even the good rows.
        Assert.False(folder.Xml.Sub("a.xml").Exists());

        folder.Workbook("a.xlsx", ("兵器", [["编号", "价格", "宝石"], ["a", 5.0, "1,2"]]));
        Assert.True(Convert("a.xml"));
    }

    /// <summary>
    /// Each case lacks one thing: a split for fromIndex to count in, an inner bean, a foreignRef, a
    /// source, or an endIndex.
    /// </summary>
    [Theory]
    [InlineData("""<variable name="a" fromIndex="2"/>""", "<variable name=a> : 这里不能用split。")]
    [InlineData("""<variable name="a" type="collection" fromCol="v"/>""", "<variable name=a> : 没有定义SubBean。")]
    [InlineData("""<variable type="collection" foreignKey="a.b"><bean name="x"/></variable>""", "<variable type=collection> : 没有定义ForeignRef。")]
    [InlineData("""<variable name="a" type="collection"><bean name="x"/></variable>""", "没有定义数据来源。")]
    [InlineData("""<variable name="a" type="collection" fromIndex="1"><bean name="x"/></variable>""", "没有定义EndIndex。")]
    public void A_reg_file_that_makes_no_sense_is_told_apart(string variable, string message)
    {
        // The workbook is sound, so the failure can only come from the reg file.
        folder.Workbook("a.xlsx", ("a", [["v"], ["1"]]));
        folder.RegFile("a.xml", $"<bean name=\"a\" from=\"a.xlsx\">{variable}</bean>");
        // The type differs from the BeanLoaderException for bad cells, which tells a fault in the
        // rules from one in the data.
        Assert.EndsWith(message, Assert.IsType<RegInvalidException>(Assert.Throws<Exception>(() => Convert("a.xml")).InnerException).Message);
    }
}

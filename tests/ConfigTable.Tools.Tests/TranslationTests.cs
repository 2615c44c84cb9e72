/*
 * Follows texts out to translators and back: finding them, writing the task file, reading the
 * answers and building the tables of another language. The first test makes the full round trip,
 * with a nested Translate that runs once without answers and once with them. Smaller tests cover
 * the text finder, the refusal of malformed answer files and the list of workbooks to translate.
 * The helpers at the end read CSV rows and load the finished tables through a Project whose
 * language is English.
 */
using KXFrameWork.Component;
using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.Editor.Trans.Impl;
using KXFrameWork.ConfigTable.Trans;
using MLib.Files;

namespace ConfigTable.Tools.Tests;

public sealed class TranslationTests : IDisposable
{
    private readonly DesignFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>The task file is filled in and given back; then a language has its tables, which differ in texts alone.</summary>
    [Fact]
    public void Rows_become_those_of_another_language()
    {
        // The tables need the project as a service and the project needs the tables. The lambda
        // reads the variable only when the service is asked for, which must not happen before the
        // next assignment.
        Project project = null!;
        var tables = RowTypes.NewTables(services => services.Register<IBeanDictContextEditor>(_ => project, ReuseScope.Container, null));
        project = new(tables, folder.Root);
        // The motto is translated as a whole; of the label only parts 0 and 2, split at "|".
        var reg = folder.RegFile("Sword.xml", """
            <bean name="sword"><variable name="id" fromCol="编号"/><variable name="motto" fromCol="铭文" need_translate="true"/>
            <variable type="collection" fromCol="宝石"><bean name="gem"><variable name="label" need_translate="true" textfinder="Default|0,2"/></bean></variable></bean>
            """);
        // No row type belongs to "lamp"; its reg file goes along to show that this doesn't stop
        // the run.
        var unknown = folder.RegFile("Lamp.xml", """<bean name="lamp"/>""");
        var (tasks, warnings) = (folder.Root.Sub("tasks.csv"), folder.Root.Sub("warnings.txt"));

        Translate();
        var rows = ReadRows(tasks);
        // Rows of two cells hold a text in the second one, with outer spaces trimmed. The middle
        // part "玉" is missing because only parts 0 and 2 are asked for.
        Assert.Equal(["侠之大者", "红玉", "裂"], rows.Where(static row => row.Count == 2).Select(static row => row[1]));
        // A row of one cell is the key of the texts below it: row, field and a hash of 32
        // hexadecimal digits.
        Assert.Matches(@"^sword\[a\]\.gem#label#[0-9A-F]{32}$", rows[2][0]);

        // The mark in angle brackets got lost: that one stays.
        var (done, shared) = (folder.Root.Sub("done.csv"), folder.Root.Sub("shared.csv"));
        // The block closes the file before Translate reads it.
        using (var writer = new CsvFileWriter(done))
        {
            // A translator answers by adding a third cell; the other rows go back as they were.
            foreach (var row in rows)
                writer.WriteRow(row switch { [_, "侠之大者"] => [.. row, "A hero"], [_, "红玉"] => [.. row, "wrong"], _ => row });
        }
        // The first line is a fixed heading. "红玉" is translated both here and in the returned
        // file, to see which one wins.
        shared.WriteAllText("勿动第一行,全局字典,こんにちは,안녕하세요,轻舟一叶下扬州,輕舟一葉下揚州\n红玉,ruby\n裂,<b>cracked</b>\n");
        Translate([shared], [done]);
        var sword = Assert.IsType<Sword>(BeanDictEditorRows(project).Single());
        // The outer spaces of the motto return around its translation. "ruby" shows that the
        // shared list beats the answer "wrong", and "裂" stays because its translation has tags
        // that the text lacks.
        Assert.Equal(("a", 7, " A hero ", "ruby|玉|裂"), (sword.id, sword.price, sword.motto, sword.Gems![0].label));
        // Only what still lacks a usable translation is asked for again.
        Assert.Equal(["裂"], ReadRows(tasks).Where(static row => row.Count == 2).Select(static row => row[1]));
        Assert.Contains("控制字符错误：[裂] >> [<b>cracked</b>]", warnings.ReadAllText(), StringComparison.Ordinal);

        void Translate(string[]? shared = null, string[]? done = null)
        {
            // Each run starts from a new row in the original language, whatever the run before did
            // to its own.
            Sword sword = new() { id = "a", price = 7, motto = " 侠之大者 ", Gems = [new() { label = "红玉|玉|裂" }] };
            // Rows are keyed by the full name of their type, then by their primary key.
            using var editor = BeanDictEditor.Wrap(project, new() { [typeof(Sword).FullName!] = new() { ["a"] = sword } });
            TransFacade.GenFile(
                () => editor, null, [reg, unknown], shared ?? [], done ?? [], tasks, warnings, folder.Root.Sub("sum.csv"), false, static (_, _) => { }, null);
        }
    }

    /// <summary>
    /// The argument is a separator and the parts wanted: none means the whole text, "|" all parts,
    /// "|1" the second alone. In "#2, 0" the text "玉##红玉" has parts 0 to 2, of which the last is
    /// translated and the first left over. A repeated "玉" is reported once, and with nothing
    /// translated the result is null.
    /// </summary>
    [Theory]
    [InlineData(null, " 红玉 ", 1, " ruby ", "")]
    [InlineData(null, "红玉与青玉", 0, null, "红玉与青玉")]
    [InlineData(null, "café 12", 0, null, "")]
    [InlineData("|", "红玉||玉|玉|café", 1, "ruby||玉|玉|café", "玉")]
    [InlineData("|1", "红玉|红玉|玉", 1, "红玉|ruby|玉", "")]
    [InlineData("#2, 0", "玉##红玉", 1, "玉##ruby", "玉")]
    public void Parts_of_texts_are_found(string? argument, string text, int count, string? translated, string left)
    {
        // "café" is in the dictionary on purpose: a text without Chinese characters is neither
        // replaced nor reported.
        var dict = new Dictionary<string, string> { ["红玉"] = "ruby", ["café"] = "coffee" }.SafeToROEasy();
        var found = 0;
        var tasks = new DefaultTextFinder().DoWork(this, argument, text, dict, ref found, out var result);
        Assert.Equal((count, translated, left), (found, result, string.Join(';', tasks ?? [])));
    }

    [Fact]
    public void A_list_of_parts_has_to_be_numbers()
    {
        var count = 0;
        Assert.Throws<FormatException>(() => new DefaultTextFinder().DoWork(this, "|a", "玉", null, ref count, out _));
        // Sword exists in that assembly but is no text finder, so looking it up by name fails.
        Assert.Throws<KeyNotFoundException>(() => new TextFinderTeam().GetTextFinder(typeof(Sword).FullName!, typeof(Sword).Assembly));
    }

    /// <summary>
    /// The check lives in the library; the test passes as long as it doesn't throw.
    /// </summary>
    [Fact]
    public void Translations_keep_the_marks_of_their_text() => ResultArchive.SelfTest();

    /// <summary>
    /// A valid file has a key line ending in a hash of 32 digits, then lines that begin with an
    /// empty cell. The cases are a line that is neither, a text before any key, a hash that is too
    /// short, and one cell too many.
    /// </summary>
    [Theory]
    [InlineData("玉,jade", "格式有误")]
    [InlineData(",玉,jade", "memo之前有value")]
    [InlineData("sword[a]#motto#123", "不是有效的翻译文件")]
    [InlineData("a#0123456789ABCDEF0123456789ABCDEF\n,a,b,c", "过多数据")]
    public void A_file_that_no_translator_wrote_is_refused(string content, string problem)
    {
        var file = folder.RegFile("done.csv", content);
        Assert.Contains(problem, Assert.Throws<InvalideCsvFileException>(() => new ResultArchive([], [file], folder.Root.Sub("w.txt"))).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Translators_get_a_list_of_workbooks_for_each_language()
    {
        // The price isn't marked for translation, so only the column "铭文" may appear in the list.
        folder.RegFile("Sword.xml", """<bean name="sword"><variable name="motto" fromCol="铭文" need_translate="true"/><variable name="price" fromCol="价格"/></bean>""");
        // The second pair doesn't ask for translation and must get no task.
        folder.Index.WriteAllText("""<root><convert reg="Sword.xml" from="arms\Sword.xlsx" need_translate="true"/><convert reg="Sword.xml" from="Axe.xlsx"/></root>""");
        var bundle = folder.Root.Sub("valuebundle/some.xml");
        bundle.WriteAllText("""<root><include file="arms\Sword.xlsx"/><include file="Axe.xlsx"/></root>""");
        // The template supplies the sheet and its heading row; tasks are filled in from row 2.
        folder.Workbook("template.xlsx", ("任务", [["原表", "译表", "列", "类"]]));
        var list = folder.Root.Sub("tasks.xlsx");

        TransFacade.GenLanPatchAndTaskXls(new ExcelTools(), folder.Reg, folder.Index, bundle, folder.Excel.Sub("template.xlsx"), list, ["en", "ja"]);

        using var excel = new ExcelTools().Load(list);
        var cells = excel.Workbook.Worksheets["任务"].Cells;
        Assert.Equal(["原表", "译表", "列", "类"], Enumerable.Range(1, 4).Select(column => cells[1, column].Value));
        // One workbook in two languages gives row 2 for "en" and row 3 for "ja"; row 4 stays
        // empty.
        Assert.Equal([@"arms\Sword.xlsx", "arms/Localization/ja/Sword_hotfix.xlsx", "铭文", "sword"], Enumerable.Range(1, 4).Select(column => cells[3, column].Value));
        Assert.Null(cells[4, 1].Value);
        // The bundle of a language lists only the patch workbook, not those of the base bundle.
        Assert.Equal("arms/Localization/en/Sword_hotfix.xlsx", Assert.Single(WorkInclude.Load(folder.Root.Sub("valuebundle/some_en.xml"))).File);
        var index = ConvertPair.Load(folder.Index);
        // Two pairs from before plus one patch for each of two languages make four. The flag is
        // also cleared on the pair that had it.
        Assert.Equal(4, index.Count);
        Assert.DoesNotContain(index, static pair => pair.NeedTrans);
    }

    private static List<List<string>> ReadRows(string file)
    {
        using var reader = new CsvFileReader(file);
        List<List<string>> rows = [];
        // The reader fills the list it is given, so each turn needs a new one; a reused list would
        // make all rows the same object.
        for (List<string> row = []; reader.ReadRow(row); row = [])
            rows.Add(row);
        return rows;
    }

    /// <summary>
    /// Reads the rows back from the value file of the project's active language, across all row
    /// types.
    /// </summary>
    private static List<BaseBean> BeanDictEditorRows(Project project)
    {
        using var editor = BeanDictEditor.Create(project).Load(project.ActiveValueFile);
        List<BaseBean> rows = [];
        editor.Visit((bean, _, _, _) => rows.Add(bean));
        return rows;
    }

    /// <summary>
    /// Naming the interface again lets this class supply its own ActiveLanguage. The value is seen
    /// only through the interface, not through the base class.
    /// </summary>
    private sealed class Project(CTContext tables, string root)
        : SimpleBeanDictContext(tables, root, root.Sub("temp"), root.Sub("out"), "", nocreate: false), IBeanDictContextEditor
    {
        string IBeanDictContext.ActiveLanguage => "en";
    }
}

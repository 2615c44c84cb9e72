/*
 * Tests how XML files become rows: in a full load, in the load of one bundle, and in updates of a
 * dictionary that is already in use. DesignProject, at the end, gives each test its own folders
 * and sets the write times by hand, so that a test decides which file looks newer. The loader
 * tests build a new loader for each load, whereas the updater tests keep one XMLBDUpdater across
 * calls, because what it remembers about the files is what they check.
 */
using ConfigTableTests.Rows;
using MLib.Files;

namespace ConfigTableTests.Design;

public sealed class XMLBDLoaderTests : IDisposable
{
    private readonly DesignProject project = new();

    public void Dispose() => project.Dispose();

    /// <summary>
    /// A type without rows gives an empty array instead of an exception. Every call loads through a
    /// new XMLBDLoader, so rows that are reused between two calls do not come from the loader
    /// object.
    /// </summary>
    private HeroRow[] Heroes() => [.. project.Load().GetValueOrDefault(typeof(HeroRow).FullName!)?.Values.Cast<HeroRow>() ?? []];

    [Fact]
    public void Rows_are_read_from_XML_once_and_then_from_what_was_kept()
    {
        var file = project.Xml("a.xml", """<hero id="a" hp="1" title="t&#10;u" note="not stored"><tag>x</tag><drop key="k" count="2"/></hero>""");
        project.Xml("b.XML", """<hero id="b"/><armor id="7"/>""");
        project.Xml("c.txt", "<hero id='c'/>");

        var read = Heroes();
        // The extension is matched without regard to case, so b.XML is read, while c.txt is left
        // out.
        Assert.Equal(["a", "b"], read.Select(static hero => hero.id).Order());
        var first = read.Single(static hero => hero.id == "a");
        Assert.Equal(("t\nu", "x", 2, "not stored"), (first.Title, first.tags[0], first.drops[0].count, first.note));
        // note is the marker: it is filled when a row is parsed from XML and null when the row
        // comes from the kept data, so null proves that a.xml was not parsed again.
        Assert.Null(Heroes().Single(static hero => hero.id == "a").note);

        // This plain write carries the current time instead of one ten minutes back, and the load
        // has to notice that the kept rows are out of date.
        file.WriteAllText("<root><hero id='z'/></root>");
        Assert.Contains("z", Heroes().Select(static hero => hero.id));
    }

    [Theory]
    [InlineData("<hero id='a'/><hero id='a'/>", "策划EXCEL编写错误：XML文件 [a.xml] 中有重复的KEY: [a]")]
    [InlineData("<hero id='a' hp='many'/>", "策划或者程序错误：XML无法加载 [a.xml]")]
    [InlineData("<hero id='a'", "")]
    public void A_faulty_file_ends_the_load_without_rows(string rows, string message)
    {
        project.Xml("a.xml", rows);
        Dictionary<string, Dictionary<string, BaseBean>> values = new() { ["before"] = [] };
        Assert.StartsWith(message, Assert.ThrowsAny<Exception>(() => new XMLBDLoader(project.Context).LoadAll(values, null)).Message);
        // The entry "before" is gone as well: a failed load leaves the dictionary empty, not as it
        // was handed in.
        Assert.Empty(values);
    }

    [Fact]
    public void An_element_without_a_row_type_ends_its_file_alone()
    {
        project.Xml("a.xml", "<hero id='a'/><ghost/><hero id='b'/>");
        project.Xml("b.xml", "<hero id='c'/>");
        // Reading of a.xml stops at the unknown element, so a is kept and b is lost, while b.xml
        // is read in full.
        Assert.Equal(["a", "c"], Heroes().Select(static hero => hero.id).Order());
    }

    [Theory]
    [InlineData("a.xml", "b.xml")]
    [InlineData("b.xml", "a.xml")]
    public void A_hot_fix_changes_the_row_whichever_is_read_first(string rowFile, string fixFile)
    {
        project.Xml(rowFile, "<hero id='a' hp='5' title='old'><tag>x</tag></hero>");
        project.Xml(fixFile, """
            <hero id="a" title="new" _KXFrameWork_Inner_HotFix="1" _KXFrameWork_Inner_HotFixFields="title" _KXFrameWork_Inner_ClearFields="tag"/>
            <hero id="gone" title="new" _KXFrameWork_Inner_HotFix="1" _KXFrameWork_Inner_HotFixFields="title"/>
            """);
        // The second load meets the kept rows instead of the XML, and the fix has to hold there
        // too.
        Assert.All([Heroes(), Heroes()], static heroes =>
        {
            var hero = Assert.Single(heroes);
            // Only title is listed as a fixed field, so hp stays 5. The tag is removed because its
            // XML name is among the cleared fields. The fix for "gone" finds no row and must not
            // create one, hence the single hero.
            Assert.Equal((5, "new", 0), (hero.hp, hero.Title, hero.tags.Count));
        });
    }

    [Fact]
    public void A_bundle_names_XML_files_or_their_workbooks()
    {
        project.Context.ConvertPairFile.WriteAllText("<root><convert reg='r' from='items/Hero.xlsx' need_translate='false'/></root>");
        project.Context.ValueBundlePath.Sub("some.xml").WriteAllText("<root><include file='items/Hero.xlsx'/><include file='b.xml'/></root>");
        // A workbook is found by its converted name: the slash becomes an underscore and the
        // extension changes, so items/Hero.xlsx leads to items_Hero.xml. c.xml is not included and
        // has to stay out.
        project.Xml("items_Hero.xml", "<hero id='a'/>");
        project.Xml("b.xml", "<hero id='b'/>");
        project.Xml("c.xml", "<hero id='c'/>");

        Dictionary<string, Dictionary<string, BaseBean>> values = [];
        new PartialXMLBDLoader(project.Context, "some").LoadAll(values, null);
        Assert.Equal(["a", "b"], values[typeof(HeroRow).FullName!].Keys);
        project.Context.ValueBundlePath.Sub("some.xml").WriteAllText("<root><include file='Gone.xlsx'/></root>");
        Assert.EndsWith("[some] 中的 [Gone.xlsx].", Assert.Throws<Exception>(() => new PartialXMLBDLoader(project.Context, "some").XmlFiles).Message);
    }
}

[Collection("main thread")]
public sealed class XMLBDUpdaterTests : IDisposable
{
    private readonly DesignProject project = new();

    public void Dispose() => project.Dispose();

    [Fact]
    public void Changed_files_alone_are_brought_into_tables_in_use()
    {
        Dictionary<Type, Dictionary<string, BaseBean>> rows = [];
        var updater = new XMLBDUpdater(project.Context);
        PlatformAware.ResetMainThreadId();
        Exception? refused = null;
        var other = new Thread(() => refused = Record.Exception(() => updater.UpdateChanged(rows, null)));
        other.Start();
        other.Join();
        // The refusal is read after Join, and Virgin is still true further down, so a refused call
        // leaves no trace in the updater.
        Assert.Equal("XMLBDUpdater.UpdateChanged只能在主线程工作", refused!.Message);

        project.Xml("a.xml", "<hero id='a' title='t'/><hero id='b'/>");
        project.Xml("b.xml", "<hero id='c'/>");
        Assert.True(updater.Virgin);
        updater.UpdateChanged(rows, null);
        var (a, c) = (rows[typeof(HeroRow)]["a"], rows[typeof(HeroRow)]["c"]);
        Assert.Equal("ta", ((HeroRow)a).Label);

        // Minus one puts the write time a minute into the future, clearly later than the ten
        // minutes back of the first version.
        project.Xml("a.xml", "<hero id='a' title='u'/>", minutesAgo: -1);
        updater.UpdateChanged(rows, null);
        Assert.Equal("ua", ((HeroRow)rows[typeof(HeroRow)]["a"]).Label);
        // The same instance means that b.xml was not read again. After Reset the opposite is
        // expected, as every file then counts as new.
        Assert.Same(c, rows[typeof(HeroRow)]["c"]);
        Assert.Equal(3, rows[typeof(HeroRow)].Count);

        updater.Reset();
        updater.UpdateChanged(rows, null);
        Assert.NotSame(c, rows[typeof(HeroRow)]["c"]);
        // One Reset and three completed updates match these numbers, and the refused call is not
        // counted.
        Assert.Equal((1, 3), (updater.BigVer, updater.SmallVer));
    }

    [Fact]
    public void A_changed_row_keeps_its_old_hot_fix()
    {
        PlatformAware.ResetMainThreadId();
        Dictionary<Type, Dictionary<string, BaseBean>> rows = [];
        var updater = new XMLBDUpdater(project.Context);
        project.Xml("a.xml", "<hero id='a' hp='5' title='old'/>");
        project.Xml("fix.xml", "<hero id='a' title='new' _KXFrameWork_Inner_HotFix='1' _KXFrameWork_Inner_HotFixFields='title'/>");
        updater.UpdateChanged(rows, null);
        // Only the row's own file changes here. The updater has to apply the fix from the
        // untouched fix.xml once more, or the title would fall back to "old".
        project.Xml("a.xml", "<hero id='a' hp='6' title='old'/>", minutesAgo: -1);
        updater.UpdateChanged(rows, null);
        var hero = (HeroRow)rows[typeof(HeroRow)]["a"];
        Assert.Equal((6, "new"), (hero.hp, hero.Title));
    }

    [Fact]
    public void A_faulty_file_changes_no_row_and_is_read_again()
    {
        PlatformAware.ResetMainThreadId();
        Dictionary<Type, Dictionary<string, BaseBean>> rows = [];
        var updater = new XMLBDUpdater(project.Context);
        project.Xml("a.xml", "<hero id='a'/>");
        project.Xml("b.xml", "<hero id='b' hp='many'/>");
        Assert.Throws<FormatException>(() => updater.UpdateChanged(rows, null));
        Assert.Empty(rows);
        // Only b.xml is repaired, yet both rows are expected next, so the failed update must not
        // have marked a.xml as done.
        project.Xml("b.xml", "<hero id='b'/>");
        updater.UpdateChanged(rows, null);
        Assert.Equal(2, rows[typeof(HeroRow)].Count);
    }
}

/// <summary>The folders of a design project, with XML files that a test writes.</summary>
public sealed class DesignProject : IDisposable
{
    /// <summary>
    /// Property initializers run before the constructor body, so Root already names an existing
    /// folder here.
    /// </summary>
    public DesignProject(CTContext? tables = null) => Context = new(
        tables ?? TestTables.NewContext(), Root.Sub("src"), Root.Sub("temp"), Root.Sub("out"), "", nocreate: false);

    public string Root { get; } = Directory.CreateTempSubdirectory("design-tests").FullName;
    public SimpleBeanDictContext Context { get; }

    /// <param name="minutesAgo">When it was written.</param>
    public string Xml(string name, string rows, int minutesAgo = 10)
    {
        var file = Context.XmlPath.Sub(name).WriteAllTextF($"<root>{rows}</root>");
        // The time is set after the write, which would otherwise leave the current time on the
        // file.
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddMinutes(-minutesAgo));
        return file;
    }

    public Dictionary<string, Dictionary<string, BaseBean>> Load()
    {
        Dictionary<string, Dictionary<string, BaseBean>> values = [];
        new XMLBDLoader(Context).LoadAll(values, null);
        return values;
    }

    /// <summary>
    /// Removes the whole tree, including what the code under test wrote below Root.
    /// </summary>
    public void Dispose() => Directory.Delete(Root, recursive: true);
}

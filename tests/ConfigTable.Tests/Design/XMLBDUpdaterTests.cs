/*
 * Checks how an updater that lives across calls brings XML files into a dictionary of rows that is
 * already in use. Each test writes files, calls UpdateChanged, rewrites some of them and calls it
 * again on the same dictionary. The thread that calls has to be declared the main one first, as
 * UpdateChanged refuses others.
 */
using ConfigTables.Rows;

namespace ConfigTables.Design;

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
        // Record.Exception catches the refusal on the other thread, where an unhandled exception
        // would end the process. Join makes sure that it is set before it is read.
        var other = new Thread(() => refused = Record.Exception(() => updater.UpdateChanged(rows, null)));
        other.Start();
        other.Join();
        Assert.Equal("XMLBDUpdater.UpdateChanged只能在主线程工作", refused!.Message);

        project.Xml("a.xml", "<hero id='a' title='t'/><hero id='b'/>");
        project.Xml("b.xml", "<hero id='c'/>");
        Assert.True(updater.Virgin);
        updater.UpdateChanged(rows, null);
        var (a, c) = (rows[typeof(HeroRow)]["a"], rows[typeof(HeroRow)]["c"]);
        Assert.Equal("ta", ((HeroRow)a).Label);

        project.Xml("a.xml", "<hero id='a' title='u'/>", minutesAgo: -1);
        updater.UpdateChanged(rows, null);
        Assert.Equal("ua", ((HeroRow)rows[typeof(HeroRow)]["a"]).Label);
        Assert.Same(c, rows[typeof(HeroRow)]["c"]);
        // Hero b no longer stands in a.xml but is still counted: an update replaces and adds rows
        // and does not drop those that left their file.
        Assert.Equal(3, rows[typeof(HeroRow)].Count);

        updater.Reset();
        updater.UpdateChanged(rows, null);
        Assert.NotSame(c, rows[typeof(HeroRow)]["c"]);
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
        project.Xml("a.xml", "<hero id='a' hp='6' title='old'/>", minutesAgo: -1);
        updater.UpdateChanged(rows, null);
        var hero = (HeroRow)rows[typeof(HeroRow)]["a"];
        // hp 6 comes from the rewritten a.xml and the title from fix.xml, which was not touched
        // between the two updates.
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
        // a.xml is sound, yet its row is missing too, so rows are merged only after the files have
        // been read.
        Assert.Empty(rows);
        project.Xml("b.xml", "<hero id='b'/>");
        updater.UpdateChanged(rows, null);
        Assert.Equal(2, rows[typeof(HeroRow)].Count);
    }
}

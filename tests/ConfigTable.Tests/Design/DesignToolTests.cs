/*
 * Checks the tools around the design data: duplicate rows, waste files, summaries of sources,
 * packed script folders, number ranges and sorted output. Each test writes small inputs into its
 * own DesignProject, runs a tool and compares the files or counts that come out.
 */
using ConfigTables.Rows;
using MLib.Files;

namespace ConfigTables.Design;

public sealed class DesignToolTests : IDisposable
{
    private readonly DesignProject project = new();

    public void Dispose() => project.Dispose();

    [Fact]
    public void Rows_that_stand_twice_are_counted()
    {
        project.Xml("a.xml", "<hero id='a'/><hero id='b'/><hero id='b'/>");
        project.Xml("b.xml", "<hero id='a'/>");
        project.Xml("c.xml", "<!-- nothing behind this is read --><hero id='a'/>");
        var checker = new DuplicateBeanChecker(project.Context.TheCTContext);
        checker.Do(project.Context.XmlPath);
        // One type with two different ids, a and b. Both stand twice: b within a.xml, and a in
        // a.xml and b.xml. The row in c.xml isn't read, because a comment stands before it.
        Assert.Equal((1, 2, 2), (checker.TypeCount, checker.BeanCount, checker.Duplicates.Count));

        project.Xml("d.xml", "<hero id='x'/><armor id='1'/>");
        Assert.Contains("中有多种类型", Assert.Throws<FormatException>(() => new DuplicateBeanChecker(project.Context.TheCTContext).Do(project.Context.XmlPath)).Message);
    }

    [Fact]
    public void Files_of_bundles_that_are_gone_are_deleted_but_nothing_without_an_index()
    {
        var context = project.Context;
        string[] files = ["values.bytes", "values_a.bytes", "values_c.bytes"];
        string[] shipped = ["kxframework_cevalues.bytes", "kxframework_cevalues_a.bytes", "kxframework_cevalues_c.bytes", "listver_kxframework_cevalues_c.bytes"];
        foreach (var file in files)
            context.ValuesFile.GetDir().Sub(file).CreateEmpty();
        foreach (var file in shipped)
            context.ABFolder.Sub(file).CreateEmpty();
        context.ClearWasteValues();
        // Without an index the tool can't know which bundles still exist, so it must leave all
        // three files.
        Assert.Equal(3, context.ValuesFile.GetDir().GetTopFiles().Length);

        foreach (var name in (string[])["INDEX.xml", "Index2.xml", "a.xml", "note.txt"])
            context.ValueBundlePath.Sub(name).CreateEmpty();
        // Only a.xml names a bundle: the index itself, Index2.xml and the text file don't count.
        Assert.Equal(["a"], context.ValueBundleTags());
        context.ClearWasteValues();
        Assert.Equal(files[..2], context.ValuesFile.GetDir().GetTopFiles().Select(static file => file.Name).Order(StringComparer.Ordinal));
        // Bundle c is gone, so its files go too, but the one with the listver_ prefix stays.
        // Sorted, because a folder lists its files in no certain order.
        Assert.Equal([shipped[0], shipped[1], shipped[3]], context.ABFolder.GetTopFiles().Select(static file => file.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_summary_tells_whether_the_sources_are_those_of_the_last_time()
    {
        var sources = new[] { project.Xml("b.xml", ""), project.Xml("a.xml", "") };
        var (made, summary) = (project.Root.Sub("made"), project.Root.Sub("summary"));
        // Nothing has been made yet, so the result can't be valid. Later a changed source or a
        // missing summary has the same effect.
        Assert.False(FileSummary.PackedFileValid(sources, made, summary));
        made.WriteAllText("made");
        FileSummary.WriteSummary(sources, made, summary);
        Assert.True(FileSummary.PackedFileValid(sources, made, summary));
        project.Xml("a.xml", "<hero/>");
        Assert.False(FileSummary.PackedFileValid(sources, made, summary));
        Assert.False(FileSummary.UnChanged(sources, project.Root.Sub("none")));
    }

    [Fact]
    public void A_folder_of_scripts_becomes_one_shipped_file_when_something_changed()
    {
        var (data, shipped) = (project.Root.Sub("lua.bytes"), project.Root.Sub("shipped.bytes"));
        project.Root.Sub("lua/ui/main.lua").WriteAllText("print(1)");
        void Pack() => FolderPackUtils.PackZipAndEncryptFolder(
            true, "Lua", "*.lua", project.Root.Sub("lua"), data, project.Root.Sub("summary"), static file => file.ShortName(), shipped);

        Pack();
        File.SetLastWriteTimeUtc(data, data.LastWriteTimeUTC());
        var before = shipped.LastWriteTimeUTC();
        Pack();
        // An unchanged folder must not be packed again, which shows in the write time of the
        // shipped file.
        Assert.Equal(before, shipped.LastWriteTimeUTC());
        project.Root.Sub("lua/b.lua").WriteAllText("print(2)");
        Pack();
        var files = KXProtoBuf.DirectProtoBufTools.Deserialize<Dictionary<string, byte[]>>(KXPackToolEx.AutoDeFile(shipped.ReadAllBytes())!)!;
        // The keys come from the ShortName function given to Pack, so lua/ui/main.lua is listed
        // without its folder.
        Assert.Equal(["b.lua", "main.lua"], files.Keys.Order());
    }

    [Fact]
    public void The_range_of_whole_numbers_is_written_for_each_member()
    {
        var file = project.Root.Sub("ranges.txt");
        Utils.CountBeanIntMemberRange([new HeroRow { hp = 5 }, new ArmorRow { id = 3 }, new HeroRow { hp = -1 }], file);
        // Smallest value, largest value, member: the two heroes have hp 5 and -1, and the only
        // armor gives 3 for both ends.
        Assert.Equal(["-1\t5\tConfigTables.Rows.HeroRow.hp", "3\t3\tConfigTables.Rows.ArmorRow.id"], file.ReadAllLines());
    }

    [Fact]
    public void A_work_shop_writes_the_same_rows_in_the_same_order()
    {
        var tables = project.Context.TheCTContext;
        byte[] Save(params string[] ids)
        {
            var file = project.Root.Sub("sorted.bin");
            // The shop keeps the tables frozen while it lives. It is disposed as Save returns,
            // which is why they are no longer frozen below.
            using var shop = BeanDictWorkShop.Wrap(tables, new Dictionary<Type, Dictionary<string, BaseBean>>
            {
                [typeof(HeroRow)] = ids.ToDictionary(static id => id, static id => (BaseBean)new HeroRow { id = id }),
            });
            Assert.True(tables.RunTimeFrozenChecker.Frozen);
            shop.SaveSortedBin(file).SortSaveSummary(project.Root.Sub("sum.txt")).SortSaveTXT(project.Root.Sub("rows.txt"), xmlOrHex: true);
            return file.ReadAllBytes();
        }

        // The ids go into the dictionary in different orders, yet the bytes must be equal, so the
        // order has to come from the shop's sorting.
        Assert.Equal(Save("b", "a2", "a10"), Save("a10", "b", "a2"));
        Assert.False(tables.RunTimeFrozenChecker.Frozen);
        Assert.Equal("ConfigTables.Rows.HeroRow : 3", Assert.Single(project.Root.Sub("sum.txt").ReadAllLines()));
        Assert.StartsWith("ConfigTables.Rows.HeroRow\t[a", project.Root.Sub("rows.txt").ReadAllText());
    }
}

/*
 * Covers the way from XML rows to shipped files, patches between two such files, their use by
 * running tables, and the tools around them, such as duplicate checks, clean-up, summaries and
 * packing. Classes that write to disk hold a DesignProject, whose temporary folder is made anew
 * for each test and deleted by Dispose, while PatchTests works on rows in memory. Some state is
 * shared by the whole process, namely the main thread id, LoadContext.I and the Solo bindings, so
 * tests set it before the call that depends on it.
 */
using System.Reflection;
using ConfigTableTests.Rows;
using MLib.Files;

namespace ConfigTableTests.Design;

public sealed class GenerationTests : IDisposable
{
    private readonly DesignProject project = new();

    public void Dispose() => project.Dispose();

    /// <summary>Wants the rows in all versions.</summary>
    private sealed class AllVersions(SimpleBeanDictContext like) : SimpleBeanDictContext(
        like.TheCTContext, like.SrcFolder, like.TempFolder, like.ABFolder, "pre_", nocreate: false), IBeanDictContext
    {
        public override bool GenDictVersion => true;
        public override bool GenExtraDictCEValueFile => true;
        /// <summary>
        /// These explicit members can be reached through the interface alone, which is why the test
        /// holds its context as an IBeanDictContext.
        /// </summary>
        bool IBeanDictContext.GenCTV3 => true;
        bool IBeanDictContext.GenCTV4 => true;
        bool IBeanDictContext.GenCTV4Full => true;
    }

    [Fact]
    public void Rows_are_shipped_in_the_versions_that_are_wanted()
    {
        IBeanDictContext wanted = new AllVersions(project.Context);
        project.Xml("a.xml", "<hero id='a' title='same'/><hero id='b' title='same'/><armor id='7'/>");
        BeanDictFacadeTools.GenDataFromXML(wanted, force: false);
        Assert.All([wanted.CEValuesListVer, wanted.CEValuesListVerV3], static file =>
        {
            // The shipped bytes go through AutoDeFile before LoadBeanHolder can read them as rows.
            var rows = TestTables.NewContext().PBTools.LoadBeanHolder(KXPackToolEx.AutoDeFile(file.ReadAllBytes())!);
            Assert.Equal("same", ((HeroRow)rows.Get(typeof(HeroRow), "b")!).Title);
        });
        Assert.All([wanted.CEValuesListVerV4, wanted.CEValuesListVerV4Full, wanted.CEValues], static file => Assert.True(file.ExistsAsFile()));
        Assert.True(ValueBundleHelper.CheckValueCEFilesValid_RemoveUnused(wanted, wanted.ValuesFile, wanted.CEValues));

        IBeanDictContext usual = new SimpleBeanDictContext(
            project.Context.TheCTContext, project.Context.SrcFolder, project.Context.TempFolder, wanted.ABFolder, "pre_", nocreate: true);
        // The check deletes as well as answers. For a context that does not ask for the extra
        // versions it returns true and leaves just the listver file at the top of the folder, so
        // it has to run after the check with the fuller context. Both use the prefix "pre_" and so
        // speak of the same files.
        Assert.True(ValueBundleHelper.CheckValueCEFilesValid_RemoveUnused(usual, wanted.ValuesFile, wanted.CEValues));
        Assert.Equal(["listver_pre_kxframework_cevalues.bytes"], wanted.ABFolder.GetTopFiles().Select(static file => file.Name));
    }

    [Fact]
    public void Two_shipped_files_become_a_patch_that_the_tables_take()
    {
        string Ship(string name, string rows)
        {
            project.Xml("a.xml", rows, minutesAgo: name.Length);
            BeanDictFacadeTools.GenDataFromXML(project.Context, force: true);
            // Each call ships to the same CEValuesListVer path, so the result is copied out before
            // the next call overwrites it. The tuple below is evaluated from left to right, which
            // ships "old" first.
            project.Context.CEValuesListVer.CopyFileTo(project.Root.Sub(name));
            return project.Root.Sub(name);
        }

        var (older, newer) = (Ship("old", "<hero id='a' hp='1'/><hero id='b'/>"), Ship("newer", "<hero id='a' hp='2'/><hero id='c'/>"));
        var packed = project.Root.Sub("patch/packed");
        var types = project.Context.TheCTContext;
        // Equal inputs give false and no packed file, so a caller has to look at the result before
        // it opens the output.
        Assert.False(BeanDictPatch.GenPatch(types, older, older, project.Root.Sub("patch/bare"), packed, out _));
        Assert.False(packed.Exists());
        Assert.True(BeanDictPatch.GenPatch(types, older, newer, project.Root.Sub("patch/bare"), packed, out var patch));
        patch!.Dump(types.DorrinContext, project.Root.Sub("patch/report.txt"));
        Assert.Contains("\tConfigTableTests.Rows.HeroRow\t<hero>", project.Root.Sub("patch/report.txt").ReadAllLines());

        // The loader offers the older list together with the unpacked patch, and InitSync has to
        // merge them: hp of a goes from 1 to 2, b disappears and c is added.
        var loader = new FakeLoader { List = older.ReadAllBytes, Patch = KXPackToolEx.AutoDeFile(packed.ReadAllBytes()), PreferStream = true };
        var tables = new ConfigTableBasic(TestTables.NewContext(loader: loader));
        Assert.Equal(LoadStatus.OK, tables.InitSync(null, null, update: false));
        Assert.Equal((2, null, "c"), (tables.Get<HeroRow>("a")!.hp, tables.Get<HeroRow>("b"), tables.Get<HeroRow>("c")!.id));
    }

    /// <summary>A desktop on which programs only say that they were started.</summary>
    public class Desktop : DispatchProxy
    {
        /// <summary>
        /// Maps a command line to an exit code. It is static because DispatchProxy.Create builds
        /// the instance itself and returns it as an IWinShell. Until a test sets it, a start
        /// reports 1.
        /// </summary>
        public static Func<string, uint> Start { get; set; } = static _ => 1;

        /// <summary>
        /// The second argument of CreateProcessWaitExit is the command line. Other calls on the
        /// shell throw, so a test notices when the code under test begins to use one.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? args) =>
            method!.Name == nameof(IWinShell.CreateProcessWaitExit) ? Start((string)args![1]!) : throw new NotSupportedException(method.Name);
    }

    [Fact]
    public void Another_program_can_convert_the_workbooks()
    {
        Solo<IKXPlatformSupport, KXPlatformSupportImpl>.Bind();
        Solo<IWinShell>.Bind(DispatchProxy.Create<IWinShell, Desktop>());
        var (design, tool, context) = (project.Root.Sub("my design"), project.Root.Sub("convert.exe"), project.Context);
        design.Sub("excel/a.xlsx").CreateEmpty();
        design.Sub("valuebundle/INDEX.xml").WriteAllText("<root/>");
        void Generate(bool force) => BeanDictFacadeTools.GenDataByExtToolsV2(
            context.TheCTContext, design.Sub("reg") + "/", design, context.TempFolder, context.ABFolder, "", tool, force);

        Assert.StartsWith("工具不存在", Assert.Throws<Exception>(() => Generate(force: false)).Message);
        tool.CreateEmpty();
        Desktop.Start = command =>
        {
            // Paths have to be quoted because "my design" holds a space, and the slash that
            // Generate puts behind "reg" has to be gone. The last argument is 0 without force and
            // 1 with it.
            Assert.Equal($"\"{tool}\" \"{design}/reg\" \"{design}\" \"{context.XmlPath}\" 0", command);
            // Plays the part of the converter's output: the rows shipped afterwards are generated
            // from this XML, as the workbook itself is an empty file.
            project.Xml("a.xml", "<hero id='a'/>");
            return 0;
        };
        Generate(force: false);
        Assert.True(context.CEValuesListVer.Exists());
        // 7 is returned only for a command that ends in 1, so the exception below shows both that
        // force reaches the tool and that a non-zero exit code ends the generation.
        Desktop.Start = static command => command.EndsWithG(" 1") ? 7u : 0;
        Assert.StartsWith("Excel转换为XML失败", Assert.Throws<Exception>(() => Generate(force: true)).Message);
    }
}

public class PatchTests
{
    /// <summary>
    /// Keys must be unique within a type, as ToDictionary throws on a repeated one. The same key
    /// under two types is allowed.
    /// </summary>
    private static Dictionary<Type, Dictionary<string, BaseBean>> Rows(params BaseBean[] rows) => rows
        .GroupBy(static row => row.GetType()).ToDictionary(static type => type.Key, static type => type.ToDictionary(static row => row.PK));

    [Fact]
    public void A_patch_makes_the_newer_rows_of_the_older_ones()
    {
        BaseBean[] older = [new HeroRow { id = "same" }, new HeroRow { id = "gone" }, new HeroRow { id = "other", hp = 1 }, new ArmorRow { id = 1 }];
        BaseBean[] newer = [new HeroRow { id = "other", hp = 2 }, new HeroRow { id = "new" }, new HeroRow { id = "same" }, new ArmorSetRow { id = "s" }];
        var patch = BeanDictPatch.GenPatch(Rows(older), Rows(newer));

        // The order is not that of the input: heroes stand first in both arrays, yet the ArmorRow
        // key leads here and the ArmorSetRow leads among the added rows. Keys are text, so id 1 is
        // expected as "1".
        Assert.Equal(["1", "gone"], patch.Removed!.SelectMany(static one => one.PKList!));
        Assert.Equal(["s", "new"], patch.Added!.Select(static row => row.PK));
        Assert.Equal(["other"], patch.Replaced!.Select(static row => row.PK));

        var tools = TestTables.NewContext().PBTools;
        // Applying the patch that was written and read back also proves that its three lists
        // survive serialization.
        var read = tools.Deserialize<BeanDictPatch>(tools.Serialize(patch))!;
        var holder = new DefaultBeanHolderImpl(Rows(older));
        var types = new DorrinContext("patch");
        types.AddAssemblies("test", typeof(HeroRow).Assembly);
        ConfigTableBasic.Patch(holder, read, "test", 0, 0, [], 0, 0, types);
        // Sorting makes the comparison independent of the order within the holder. Keys alone
        // cannot show that "other" was replaced, hence the look at its hp afterwards.
        Assert.Equal(newer.Select(static row => row.PK).Order(), holder.NewBeanDict.Values.SelectMany(static rows => rows.Keys).Order());
        Assert.Equal(2, ((HeroRow)holder.Get(typeof(HeroRow), "other")!).hp);
    }

    [Fact]
    public void What_lies_within_a_row_goes_with_it()
    {
        (LoadContext.GlobalEnableIndex, LoadContext.I.EnableIndex) = (true, true);
        // LoadContext.I outlives a single test, so this call empties the index of what was there
        // before. The later Reset returns what has gathered since.
        LoadContext.I.Reset();
        var holder = new DefaultBeanHolderImpl(Rows(new ArmorSetRow { id = "s", parts = [new() { id = 7 }, new() { id = 8 }] }));
        ConfigTableBasic.Patch(holder, new() { Replaced = [new ArmorSetRow { id = "s", parts = [new() { id = 8 }] }] }, "test", 0, 0, [], 0, 0, new("patch"));
        Assert.Equal(["8"], LoadContext.I.Reset()!.OfType<ArmorRow>().Select(static row => row.PK));
        LoadContext.I.EnableIndex = false;
    }
}

/// <summary>
/// Classes in one collection do not run side by side, which matters because the main thread id that
/// they reset belongs to the whole process.
/// </summary>
[Collection("main thread")]
public sealed class RunningGameTests : IDisposable, IKnowManualHotPatch
{
    private readonly DesignProject project = new();
    private readonly ConfigTableBasic tables = new(TestTables.NewContext());
    private readonly BeanDictFacadeToolsV1<IBeanDictContext> game;

    public RunningGameTests()
    {
        PlatformAware.ResetMainThreadId();
        var updater = new XMLBDUpdater(project.Context);
        // The delegates return the same objects on every call, so the updater keeps its knowledge
        // of the files from one upload to the next.
        game = new(() => project.Context, () => updater, () => tables, () => this);
        // This row stands in no XML file. That it is found after the refused uploads and null
        // after the first accepted one shows when the tables were really changed.
        tables.InitSyncClear(project.Context.TheCTContext.PBTools.SerializeBeanList([new HeroRow { id = "shipped" }], EncodingType.UTF8).Rows, false, true, null);
    }

    public bool Enabled { get; set; }

    public void Dispose() => project.Dispose();

    [Fact]
    public void A_tool_brings_XML_files_into_the_tables()
    {
        var time = 0L;
        // The new time is computed before the call and stored through the ref parameter on
        // success. Six uploads are refused first and leave it at 0, so the first accepted one
        // makes it 1.
        string Upload(string name, string rows, bool create = false) => game.UploadXMLAndUpdateConfigTableV1(
            new() { ["a.xml"] = "<root><hero id='a'/></root>", [name] = $"<root>{rows}</root>" }, ref time, time + 1, force: false, create);

        Assert.All(["../b.xml", @"..\\b.xml", "/tmp/b.xml", "..", ""], name => Assert.StartsWith("拒绝", Upload(name, "")));
        Assert.Equal("手工热更没有打开，需要在项目配置目录添加 hotpatch_manual", Upload("b.xml", "", create: true));
        Assert.Empty(project.Context.XmlPath.GetTopFiles());
        Assert.NotNull(tables.Get<HeroRow>("shipped"));

        // Enabled is still false here: the switch is asked for when create is true, and a plain
        // update of the tables goes through without it.
        Assert.Equal("success", Upload("b.xml", "<hero id='b' title='1'/>"));
        Assert.Equal((1, null, "1b"), (time, tables.Get<HeroRow>("shipped"), tables.Get<HeroRow>("b")!.Label));
        Enabled = true;
        Assert.Equal("success", Upload("b.xml", "<hero id='b' title='22'/>", create: true));
        Assert.Equal("22b", tables.Get<HeroRow>("b")!.Label);
        Assert.True(project.Context.CEValuesListVer.Exists());
    }
}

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
        // a.xml and b.xml hold four rows of one type but only the ids a and b, which gives one
        // type, two beans and two duplicates.
        Assert.Equal((1, 2, 2), (checker.TypeCount, checker.BeanCount, checker.Duplicates.Count));

        project.Xml("d.xml", "<hero id='x'/><armor id='1'/>");
        // d.xml mixes heroes and armor, and the checker accepts one row type per file.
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
        // No index exists in the bundle folder yet, so the call must not take the missing bundles
        // for deleted ones, and the three files stay.
        Assert.Equal(3, context.ValuesFile.GetDir().GetTopFiles().Length);

        foreach (var name in (string[])["INDEX.xml", "Index2.xml", "a.xml", "note.txt"])
            context.ValueBundlePath.Sub(name).CreateEmpty();
        // Tags are the names of the XML files without extension. The two index files and the text
        // file give none.
        Assert.Equal(["a"], context.ValueBundleTags());
        context.ClearWasteValues();
        Assert.Equal(files[..2], context.ValuesFile.GetDir().GetTopFiles().Select(static file => file.Name).Order(StringComparer.Ordinal));
        // Bundle c has no XML file, so its values and its shipped file go. The listver file of the
        // same bundle stays, and so do the files without a tag.
        Assert.Equal([shipped[0], shipped[1], shipped[3]], context.ABFolder.GetTopFiles().Select(static file => file.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_summary_tells_whether_the_sources_are_those_of_the_last_time()
    {
        var sources = new[] { project.Xml("b.xml", ""), project.Xml("a.xml", "") };
        var (made, summary) = (project.Root.Sub("made"), project.Root.Sub("summary"));
        // Neither the packed file nor its summary exists yet, which counts as not valid instead of
        // raising an error.
        Assert.False(FileSummary.PackedFileValid(sources, made, summary));
        made.WriteAllText("made");
        FileSummary.WriteSummary(sources, made, summary);
        Assert.True(FileSummary.PackedFileValid(sources, made, summary));
        // The rewritten source differs from the one that the summary was taken of, so the packed
        // file no longer counts as valid although it was not touched itself.
        project.Xml("a.xml", "<hero/>");
        Assert.False(FileSummary.PackedFileValid(sources, made, summary));
        Assert.False(FileSummary.UnChanged(sources, project.Root.Sub("none")));
    }

    [Fact]
    public void A_folder_of_scripts_becomes_one_shipped_file_when_something_changed()
    {
        var (data, shipped) = (project.Root.Sub("lua.bytes"), project.Root.Sub("shipped.bytes"));
        project.Root.Sub("lua/ui/main.lua").WriteAllText("print(1)");
        // Entries are keyed by short name, so lua/ui/main.lua becomes "main.lua" and the folder is
        // lost. Scripts in different folders therefore need different names to have entries of
        // their own.
        void Pack() => FolderPackUtils.PackZipAndEncryptFolder(
            true, "Lua", "*.lua", project.Root.Sub("lua"), data, project.Root.Sub("summary"), static file => file.ShortName(), shipped);

        Pack();
        File.SetLastWriteTimeUtc(data, data.LastWriteTimeUTC());
        var before = shipped.LastWriteTimeUTC();
        Pack();
        // An unchanged write time shows that the second run skipped the work and did not write
        // equal bytes again.
        Assert.Equal(before, shipped.LastWriteTimeUTC());
        project.Root.Sub("lua/b.lua").WriteAllText("print(2)");
        Pack();
        var files = KXProtoBuf.DirectProtoBufTools.Deserialize<Dictionary<string, byte[]>>(KXPackToolEx.AutoDeFile(shipped.ReadAllBytes())!)!;
        Assert.Equal(["b.lua", "main.lua"], files.Keys.Order());
    }

    [Fact]
    public void The_range_of_whole_numbers_is_written_for_each_member()
    {
        var file = project.Root.Sub("ranges.txt");
        Utils.CountBeanIntMemberRange([new HeroRow { hp = 5 }, new ArmorRow { id = 3 }, new HeroRow { hp = -1 }], file);
        // A line holds the smallest value, the largest and the member. The heroes have hp 5 and
        // -1, hence -1 and 5, while the single armor row gives 3 for both.
        Assert.Equal(["-1\t5\tConfigTableTests.Rows.HeroRow.hp", "3\t3\tConfigTableTests.Rows.ArmorRow.id"], file.ReadAllLines());
    }

    [Fact]
    public void A_work_shop_writes_the_same_rows_in_the_same_order()
    {
        var tables = project.Context.TheCTContext;
        byte[] Save(params string[] ids)
        {
            var file = project.Root.Sub("sorted.bin");
            // The tables stay frozen for as long as the shop lives. The using declaration disposes
            // it when Save returns, after the bytes have been read, and this lifts the freeze that
            // is checked further down.
            using var shop = BeanDictWorkShop.Wrap(tables, new Dictionary<Type, Dictionary<string, BaseBean>>
            {
                [typeof(HeroRow)] = ids.ToDictionary(static id => id, static id => (BaseBean)new HeroRow { id = id }),
            });
            Assert.True(tables.RunTimeFrozenChecker.Frozen);
            shop.SaveSortedBin(file).SortSaveSummary(project.Root.Sub("sum.txt")).SortSaveTXT(project.Root.Sub("rows.txt"), xmlOrHex: true);
            return file.ReadAllBytes();
        }

        // The same three ids are given in different orders, so equal bytes mean that the output
        // depends on the rows and not on the order in which the dictionary was filled.
        Assert.Equal(Save("b", "a2", "a10"), Save("a10", "b", "a2"));
        Assert.False(tables.RunTimeFrozenChecker.Frozen);
        Assert.Equal("ConfigTableTests.Rows.HeroRow : 3", Assert.Single(project.Root.Sub("sum.txt").ReadAllLines()));
        Assert.StartsWith("ConfigTableTests.Rows.HeroRow\t[a", project.Root.Sub("rows.txt").ReadAllText());
    }
}

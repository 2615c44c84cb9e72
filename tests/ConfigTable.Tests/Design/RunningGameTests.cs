/*
 * Drives uploads of XML files into tables that already hold a row, from the check of the file
 * names to the rows a game then reads. The constructor hands one updater, one table object and the
 * test itself, as the switch for manual patches, to the facade through delegates. The XML folder
 * and the tables then show what an upload has done.
 */
using ConfigTables.Rows;
using MLib.Files;

namespace ConfigTables.Design;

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
        game = new(() => project.Context, () => updater, () => tables, () => this);
        tables.InitSyncClear(project.Context.TheCTContext.PBTools.SerializeBeanList([new HeroRow { id = "shipped" }], EncodingType.UTF8).Rows, false, true, null);
    }

    public bool Enabled { get; set; }

    public void Dispose() => project.Dispose();

    [Fact]
    public void A_tool_brings_XML_files_into_the_tables()
    {
        var time = 0L;
        string Upload(string name, string rows, bool create = false) => game.UploadXMLAndUpdateConfigTableV1(
            new() { ["a.xml"] = "<root><hero id='a'/></root>", [name] = $"<root>{rows}</root>" }, ref time, time + 1, force: false, create);

        Assert.All(["../b.xml", @"..\\b.xml", "/tmp/b.xml", "..", ""], name => Assert.StartsWith("拒绝", Upload(name, "")));
        Assert.Equal("手工热更没有打开，需要在项目配置目录添加 hotpatch_manual", Upload("b.xml", "", create: true));
        // a.xml has an acceptable name in each of these uploads, so an empty folder means that a
        // refused name or the closed switch stops the upload as a whole, before a file is written.
        Assert.Empty(project.Context.XmlPath.GetTopFiles());
        Assert.NotNull(tables.Get<HeroRow>("shipped"));

        Assert.Equal("success", Upload("b.xml", "<hero id='b' title='1'/>"));
        Assert.Equal((1, null, "1b"), (time, tables.Get<HeroRow>("shipped"), tables.Get<HeroRow>("b")!.Label));
        Enabled = true;
        Assert.Equal("success", Upload("b.xml", "<hero id='b' title='22'/>", create: true));
        Assert.Equal("22b", tables.Get<HeroRow>("b")!.Label);
        Assert.True(project.Context.CEValuesListVer.Exists());
    }
}

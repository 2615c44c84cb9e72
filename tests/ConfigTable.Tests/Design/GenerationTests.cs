/*
 * Runs the whole way from XML rows, or from workbooks through an outside converter, to the shipped
 * files. The results are decoded, loaded into tables again or compared as patches. Every test
 * works in the folders of its own DesignProject, and the converter is played by a proxy that
 * starts no program.
 */
using System.Reflection;
using ConfigTables.Rows;
using MLib.Files;

namespace ConfigTables.Design;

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
        /// Implemented for the interface alone, so these answers are seen only through a variable
        /// of type IBeanDictContext.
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
            // Each file is read with a new context, so nothing known from the generation can help
            // the loading.
            var rows = TestTables.NewContext().PBTools.LoadBeanHolder(KXPackToolEx.AutoDeFile(file.ReadAllBytes())!);
            Assert.Equal("same", ((HeroRow)rows.Get(typeof(HeroRow), "b")!).Title);
        });
        Assert.All([wanted.CEValuesListVerV4, wanted.CEValuesListVerV4Full, wanted.CEValues], static file => Assert.True(file.ExistsAsFile()));
        Assert.True(ValueBundleHelper.CheckValueCEFilesValid_RemoveUnused(wanted, wanted.ValuesFile, wanted.CEValues));

        IBeanDictContext usual = new SimpleBeanDictContext(
            project.Context.TheCTContext, project.Context.SrcFolder, project.Context.TempFolder, wanted.ABFolder, "pre_", nocreate: true);
        // Same folder and prefix, but this context doesn't ask for the additional versions. The
        // check deletes those files as it runs, and only the usual list is left.
        Assert.True(ValueBundleHelper.CheckValueCEFilesValid_RemoveUnused(usual, wanted.ValuesFile, wanted.CEValues));
        Assert.Equal(["listver_pre_kxframework_cevalues.bytes"], wanted.ABFolder.GetTopFiles().Select(static file => file.Name));
    }

    [Fact]
    public void Two_shipped_files_become_a_patch_that_the_tables_take()
    {
        // Both runs write to the same CEValuesListVer, so each result is copied away before the
        // next overwrites it. The write times differ too: 3 minutes ago for old, 5 for newer.
        string Ship(string name, string rows)
        {
            project.Xml("a.xml", rows, minutesAgo: name.Length);
            BeanDictFacadeTools.GenDataFromXML(project.Context, force: true);
            project.Context.CEValuesListVer.CopyFileTo(project.Root.Sub(name));
            return project.Root.Sub(name);
        }

        var (older, newer) = (Ship("old", "<hero id='a' hp='1'/><hero id='b'/>"), Ship("newer", "<hero id='a' hp='2'/><hero id='c'/>"));
        var packed = project.Root.Sub("patch/packed");
        var types = project.Context.TheCTContext;
        // Two equal files give no patch: the result is false and no packed file appears.
        Assert.False(BeanDictPatch.GenPatch(types, older, older, project.Root.Sub("patch/bare"), packed, out _));
        Assert.False(packed.Exists());
        Assert.True(BeanDictPatch.GenPatch(types, older, newer, project.Root.Sub("patch/bare"), packed, out var patch));
        patch!.Dump(types.DorrinContext, project.Root.Sub("patch/report.txt"));
        Assert.Contains("\tConfigTables.Rows.HeroRow\t<hero>", project.Root.Sub("patch/report.txt").ReadAllLines());

        var loader = new FakeLoader { List = older.ReadAllBytes, Patch = KXPackToolEx.AutoDeFile(packed.ReadAllBytes()), PreferStream = true };
        var tables = new ConfigTableBasic(TestTables.NewContext(loader: loader));
        Assert.Equal(LoadStatus.OK, tables.InitSync(null, null, update: false));
        // The loader serves the old list together with the patch: hp of a goes from 1 to 2, b is
        // removed and c is added.
        Assert.Equal((2, null, "c"), (tables.Get<HeroRow>("a")!.hp, tables.Get<HeroRow>("b"), tables.Get<HeroRow>("c")!.id));
    }

    /// <summary>A desktop on which programs only say that they were started.</summary>
    public class Desktop : DispatchProxy
    {
        public static Func<string, uint> Start { get; set; } = static _ => 1;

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
            // The slash that Generate puts after reg is gone from the command, and the last
            // argument is 0 because force is false.
            Assert.Equal($"\"{tool}\" \"{design}/reg\" \"{design}\" \"{context.XmlPath}\" 0", command);
            // Stands in for the converter's work: the generation goes on with the XML it finds in
            // XmlPath. Returning 0 means success.
            project.Xml("a.xml", "<hero id='a'/>");
            return 0;
        };
        Generate(force: false);
        Assert.True(context.CEValuesListVer.Exists());
        // With force the command ends in 1, and the exit code 7 must surface as an exception.
        Desktop.Start = static command => command.EndsWithG(" 1") ? 7u : 0;
        Assert.StartsWith("Excel转换为XML失败", Assert.Throws<Exception>(() => Generate(force: true)).Message);
    }
}

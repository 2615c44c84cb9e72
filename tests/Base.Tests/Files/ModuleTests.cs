/*
 * Tests the helpers that read resources from an assembly, run other programs, list files and sort
 * types. Each test works in the folder that InTempFolder offers as Root: Write puts a file there
 * and gives back its path, and Tree shows what is in it, so effects on disk are checked by looking
 * at the folder afterwards.
 */
using MLib.Files;

namespace Base.Tests.Files;

public sealed class ModuleTests : InTempFolder
{
    private const string Resource = "Base.Tests.Files.Resource.txt";

    [Fact]
    public void A_module_tells_its_resources_and_age()
    {
        Assert.Equal("青岚谷\n", OtherExts.LoadEmbededResource<ModuleTests>(Resource));
        // Longer than the resource, so that a rest of the old content would show in the next
        // check.
        var file = Write("copy.txt", "a much longer text than the resource has");
        Assert.Equal("青岚谷\n", typeof(ModuleTests).SaveEmbededResource(Resource, file).ReadAllText());
        // An unknown resource must fail before the target is emptied, which the next check proves.
        Assert.ThrowsAny<Exception>(() => typeof(ModuleTests).SaveEmbededResource("none", file));
        Assert.Equal("青岚谷\n", file.ReadAllText());
        Assert.Null(OtherExts.OpenEmbededResource<ModuleTests>("none"));

        var info = typeof(ModuleTests).CurrentAssemblyInfo();
        Assert.Equal("Base.Tests.dll", info.assemblyName);
        Assert.StartsWith("当前编译编译于：", info.info);
    }

    [Fact]
    public void Programs_run_to_their_end()
    {
        Assert.Equal("a b\n", MiscInWin.CaptureConsole("sh", "-c \"echo a b\""));
        Assert.Equal("程序执行错误 sh -c \"exit 1\" ",
            Assert.Throws<Exception>(() => MiscInWin.CaptureConsole("sh", "-c \"exit 1\"")).Message);
        MiscInWin.StartConsoleExe("touch", "here", dryRun: false, noWindow: true, Root);
        // With dryRun nothing is started, so Tree finds only the file of the first call.
        MiscInWin.StartConsoleExe("touch", "there", dryRun: true, noWindow: true, Root);
        Assert.Equal("here", Tree(""));
        Assert.Equal("程序执行异常[false ]", Assert.Throws<Exception>(() => MiscInWin.StartConsoleExe("false", "", false, true, null)).Message);
    }

    [Fact]
    public void Types_are_sorted_in_place()
    {
        List<Type> types = [typeof(Misc45.DummyInner), typeof(int[]), typeof(int), typeof(Dummy)];
        Assert.Same(types, Misc45.SortPretty(types));
        Assert.Equal([typeof(int), typeof(int[]), typeof(Dummy), typeof(Misc45.DummyInner)], types);
        Assert.Equal([Write("a/b/c")], Misc45.EnumAllFiles(Root));
        Assert.Empty(Misc45.EnumAllFiles(Write("file")));
    }
}

/*
 * Exercises the extension methods for files, folders and path texts, and the helpers for embedded
 * resources, child processes and types. Tests that touch the disk derive from InTempFolder, whose
 * Root is a new folder per test, and use Write to set up files and Tree to compare what is left;
 * PathTests works on texts alone. Expected paths use "/" and the process tests call sh and touch,
 * so a Unix-like system is needed.
 */
using MLib.Files;

namespace Base.Tests.Files;

public sealed class FileTests : InTempFolder
{
    [Fact]
    public void Writers_make_the_folder_and_readers_tell_what_is_missing()
    {
        var file = Write("x/y/z.txt", "青岚");
        // Two characters of three UTF-8 bytes each make 6, so the text is written without a byte
        // order mark.
        Assert.Equal(("青岚", 6, "青岚"), (file.ReadAllText(), file.FileSize(), file.TryReadFirstLine()));
        Assert.True(file.Exists() && file.ExistsAsFile() && file.GetDir().Exists() && !file.GetDir().ExistsAsFile());

        // Saving lines replaces the earlier text, whereas AppendLine adds to it.
        new[] { "a", "b" }.SaveAllLinesToFileG(file);
        file.AppendLine("c");
        Assert.Equal(["a", "b", "c"], file.ReadAllLines());
        file.CreateEmpty();
        Assert.Equal((0, null), (file.FileSize(), file.TryReadFirstLine()));

        // Extension methods can be called on null; these must answer with false, 0 or null instead
        // of throwing.
        string? none = null;
        Assert.False(none.Exists() || none.ExistsAsFile() || none.TryReadAllText(out _) || none.SafeCopyFileTo("x") || file.FileEquals(none));
        Assert.Equal((0, null), (none.SafeFileSize(), none.SafeReadAllBytes()));
        Assert.Equal("路径不存在 [no]", Assert.Throws<Exception>(() => "no".IsHidden()).Message);
        Assert.Equal("no不存在", Assert.Throws<Exception>(() => "no".LastWriteTime()).Message);
    }

    [Fact]
    public void A_file_is_replaced_as_a_whole_and_nothing_beside_it()
    {
        // The neighbour's name looks like that of a half-written file, but it belongs to someone
        // else and must stay.
        var (file, other) = (Write("data", "old"), Write("data.part", "half"));
        // Many threads replace the same file at once. An exception in one of them would come out
        // of Parallel.For and fail the test.
        Parallel.For(0, 200, i => file.ReplaceBy(stream => stream.Write("whole"u8)));
        // The callback fails after it has written bytes; its own exception has to reach the
        // caller.
        Assert.Throws<FormatException>(() => file.ReplaceBy(stream =>
        {
            stream.Write("damaged"u8);
            throw new FormatException();
        }));
        // A callback may dispose the stream itself: the replacement still takes place, here with
        // an empty file.
        file.ReplaceBy(static stream => stream.Dispose());
        Assert.Equal(("", "half"), (file.ReadAllText(), other.ReadAllText()));
        file.ReplaceBy(static stream => stream.Write("whole"u8));
        // Two names in the whole folder show that neither the parallel nor the failed writes left
        // a temporary file.
        Assert.Equal(("whole", "data data.part"), (file.ReadAllText(), Tree(".")));
    }

    [Fact]
    public void What_a_killed_writer_left_is_gone_after_a_day()
    {
        // Leftovers are known by a dot, a GUID of 32 hex digits and ".part". One is two days old,
        // one is new, and the third is old but has no GUID in its name.
        var (old, young, other) = (Write($"x/.{Guid.NewGuid():N}.part", "half"), Write($"x/.{Guid.NewGuid():N}.part", "half"), Write("x/.mine.part", "mine"));
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-2));
        File.SetLastWriteTimeUtc(other, DateTime.UtcNow.AddDays(-2));
        // Replacing another file in the same folder sets off the cleanup, which takes only the
        // file that has both the name and the age.
        Root.Sub("x/file").ReplaceBy(static stream => stream.Write("whole"u8));
        Assert.Equal((false, true, true), (File.Exists(old), File.Exists(young), File.Exists(other)));
    }

    [Fact]
    public void A_link_is_read_to_the_end_of_its_file()
    {
        var file = Write("file", new('a', 1000));
        var link = File.CreateSymbolicLink(Root.Sub("link"), file).FullName;
        // The size must be that of the target, 1000, not that of the link itself; a reader relying
        // on the link's own size would stop too early.
        Assert.Equal((1000, 1000), (link.FileSize(), link.ReadAllBytes().Length));
        using var stream = link.ReadToPooledStream("Test");
        Assert.Equal((1000, 0), (stream.Length, stream.Position));
        Assert.True(link.FileEquals(file));
    }

    [Fact]
    public void A_file_can_be_read_while_it_is_written()
    {
        // The writer stays open during the reads, so they have to open the file with sharing that
        // allows a writer. Flush hands the bytes to the system, where other handles see them.
        using var writer = new FileStream(Root.Sub("log"), FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
        writer.Write("abc"u8);
        writer.Flush();
        var log = writer.Name;
        Assert.Equal(3, log.ReadAllBytes().Length);
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", log.FileMD5Ex(isA: false));
    }

    [Fact]
    public async Task A_locked_file_is_tried_again()
    {
        var file = Write("locked", "abc");
        // Opening for writing empties the file, so the hash awaited below is the MD5 of no bytes,
        // not of "abc".
        var holder = file.OpenWriteStream();
        Assert.Throws<IOException>(() => file.FileMD5ExWithRetry(0, 2));
        // Up to 500 tries, 20 ms apart, last about ten seconds, far longer than the 50 ms for
        // which the file is still held.
        var reading = Task.Run(() => file.FileMD5ExWithRetry(retryMS: 20, retryCount: 500));
        await Task.Delay(50);
        holder.Dispose();
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", await reading);
    }

    [Fact]
    public void Safe_operations_fail_with_a_line_in_the_log()
    {
        var logger = new LineLogger();
        // A regular file stands where a folder would be needed, so nothing can be created at this
        // path.
        var impossible = Write("file").Sub("below a file");
        // Each call must return false for the next to run. The last one gets no logger and thus
        // adds no line.
        Assert.False(impossible.SafeWriteAllText("", logger) || "".SafeSaveToFile(impossible, logger) || impossible.SafeWriteAllBytes([]));
        Assert.Null(impossible.SafeReadAllText(logger));
        // Only with noWarn false does a missing file add a line; the read before it returned null
        // silently. That makes three lines in all.
        Assert.Null(impossible.SafeReadAllText(logger, noWarn: false));
        Assert.Equal(
            [$"写本地文件异常 [{impossible}]", $"写文件异常 [{impossible}]", $"文件不存在，无法读取 [{impossible}]"], logger.Lines);
    }

    [Fact]
    public void Times_pass_from_file_to_file()
    {
        var (old, stamp) = (Write("old"), Root.Sub("new/stamp"));
        old.SetDTFull(new DateTime(2020, 1, 2, 3, 4, 5, DateTimeKind.Utc));
        // Touch creates the missing folder and an empty stamp, and gives it the write time of old.
        old.Touch(stamp);
        Assert.True(stamp.SameLastWriteTimeAs(old));
        Assert.Equal((0, 2020), (stamp.FileSize(), stamp.LastWriteTimeUTC().Year));
        // Moving refuses a target that exists, while copying overwrites it.
        Assert.Throws<IOException>(() => old.MoveFileTo(stamp));
        old.CopyFileTo(stamp);
    }
}

public sealed class FolderTests : InTempFolder
{
    /// <summary>A tree with a file outside, to which a linked folder and a linked file lead.</summary>
    private string TreeWithLinks()
    {
        Write("tree/a.txt", new('a', 10));
        Write("tree/sub/b.txt", new('b', 30));
        Write("outside/precious.txt", "precious");
        Directory.CreateSymbolicLink(Root.Sub("tree/sub/link"), Root.Sub("outside"));
        // This link leads back to its own tree, so a walk that follows links would go round in
        // circles.
        Directory.CreateSymbolicLink(Root.Sub("tree/loop"), Root.Sub("tree"));
        File.CreateSymbolicLink(Root.Sub("tree/file link"), Root.Sub("outside/precious.txt"));
        return Root.Sub("tree");
    }

    public static TheoryData<string, Action<string>> Clearings => new()
    {
        { "ClearDirectory", folder => folder.ClearDirectory() },
        { "RetriedClearDirectory", folder => folder.RetriedClearDirectory() },
        { "SafeClearDirectory", folder => Assert.True(folder.SafeClearDirectory(_ => Assert.Fail())) },
        { "Empty", folder => new DirectoryInfo(folder).Empty() },
    };

    /// <summary>
    /// Delegates can't be serialized, so the cases are enumerated when the test runs and not at
    /// discovery. The name only labels a failure.
    /// </summary>
    [Theory]
    [MemberData(nameof(Clearings), DisableDiscoveryEnumeration = true)]
    public void Clearing_a_folder_never_leaves_it(string name, Action<string> clear)
    {
        var tree = TreeWithLinks();
        // A read-only file must not stop the clearing.
        File.SetAttributes(tree.Sub("a.txt"), FileAttributes.ReadOnly);
        clear(tree);
        Assert.True(tree.DirEmpty(), name);
        Assert.Equal("precious", Root.Sub("outside/precious.txt").ReadAllText());
    }

    [Fact]
    public void Lists_and_sizes_stay_in_the_tree()
    {
        var tree = TreeWithLinks();
        // The file link would otherwise be listed and counted along with the two real files, 10 +
        // 30 bytes.
        File.Delete(tree.Sub("file link"));
        Assert.Equal(["a.txt", "b.txt"], tree.GetAllFiles().Select(one => one.Name));
        Assert.Equal((40, "40B", "0B"), (tree.FolderSizeG(), tree.SafeFolderSizeG(), tree.Sub("none").SafeFolderSizeG()));
        // Each folder counts just the files directly in it, and the deeper folder comes first.
        Assert.Equal([new(tree.Sub("sub"), 30), new(tree, 10)], tree.AllFolderSize());

        // With keepFolder the files go but the folders stay, a linked one included.
        Assert.Null(tree.SafeClearDirectory(keepFolder: true));
        Assert.True(tree.Sub("sub/link").ExistsAsFolder() && tree.FolderSizeG() == 0);
    }

    [Fact]
    public void Files_are_listed_by_ending()
    {
        Write("a.xls");
        Write("b.xlsx");
        Write("sub/c.xls");
        // The ending must match as a whole: "xls" doesn't take b.xlsx.
        Assert.Equal([Root.Sub("a.xls")], Root.GetFilesByExtension("xls", SearchOption.TopDirectoryOnly));
        Assert.Equal(2, Root.GetFilesByExtension("xls", SearchOption.AllDirectories).Length);
        Assert.Empty(Root.Sub("none").GetXLSXFiles());
    }

    [Fact]
    public void What_is_missing_is_deleted_already()
    {
        // Even the parent folder is missing, and still no call may throw.
        var none = Root.Sub("none/file");
        Assert.Equal((none, none, none), (none.Delete(), none.SafeDeleteFile(), none.ClearDirectory()));
        none.DelFolder();
        none.SafeDelFolder();
        Assert.Null(none.SafeClearDirectory());
        // Null and blank paths come back unchanged.
        Assert.Equal((null, " "), (((string?)null).CreateDir(), " ".CreateDir()));
    }

    [Fact]
    public void Build_results_are_found_at_all_levels()
    {
        // Deleting app/bin takes app/bin/obj with it, so the later attempt on that folder fails
        // and is reported as a line instead of thrown. The match is case-sensitive and app/Obj
        // stays, which needs a file system that tells obj from Obj.
        Write("app/bin/obj/x");
        Write("app/obj/x");
        Write("app/Obj/x");
        var lines = new List<string>();
        Root.ClearSolution(lines.Add);
        Assert.Equal(3, lines.Count);
        Assert.Contains("app/bin deleted.", lines);
        Assert.Contains("app/obj deleted.", lines);
        Assert.Contains(lines, one => one.StartsWithG("app/bin/obj 删除失败： System.IO.DirectoryNotFoundException"));
        Assert.Equal("app/Obj/x", Tree(""));
    }
}

public sealed class PathTests
{
    [Fact]
    public void Paths_below_a_folder_are_absolute()
    {
        // A leading slash doesn't lead back to the root, and ".." is resolved.
        Assert.Equal("/data/x.txt", "/data".Sub("/x.txt"));
        Assert.Equal("/data/y.txt", "/data".Sub("x/../y.txt"));
        // Placeholders are filled only if there are arguments; an empty array leaves "{0}" as it
        // is.
        Assert.Equal(("/data/log_7.txt", "/data/{0}"), ("/data".Sub("log_{0}.txt", 7), "/data".Sub("{0}", [])));
        Assert.Equal("/a/b", "/a/b/c".ParentFolder());
        Assert.Equal(["/a/b", "/a/c"], "/a".SubMulti(["b", "/c"]));
    }

    /// <summary>
    /// A slash at the folder's end makes no difference, and characters special to URLs stay
    /// unescaped.
    /// </summary>
    [Theory]
    [InlineData("/a/b", "/a/b/c/d.txt", "c/d.txt")]
    [InlineData("/a/b/", "/a/x/y z%20#?.txt", "../x/y z%20#?.txt")]
    public void The_way_to_a_file_is_relative(string folder, string file, string way)
    {
        Assert.Equal((way, way), (folder.GetRelativePath(file), file.RelativeOf(folder)));
    }

    /// <summary>
    /// Paths are compared after ".." is resolved, so /a/b/../c is /a/c and outside. /a/bc shares
    /// the letters of /a/b but not the folder. Blank, null or invalid paths give false.
    /// </summary>
    [Theory]
    [InlineData("/a/b/c", "/a/b", true)]
    [InlineData("/a/b", "/a/b/", true)]
    [InlineData("/a/b/../c", "/a/b", false)]
    [InlineData("/a/bc", "/a/b", false)]
    [InlineData(" ", "/a", false)]
    [InlineData("/a\0", "/a", false)]
    [InlineData("/a", null, false)]
    public void A_folder_holds_itself_and_what_is_below(string? sub, string? folder, bool holds)
    {
        Assert.Equal(holds, sub.IsSubOf(folder));
    }

    /// <summary>
    /// The separator follows the one already in the folder text, with "/" if there is none; without
    /// a folder the file text is returned as it is.
    /// </summary>
    [Theory]
    [InlineData("a/", "/b", "a/b")]
    [InlineData("a", "b", "a/b")]
    [InlineData("a\\x", "b", "a\\x\\b")]
    [InlineData("a/", "b", "a/b")]
    [InlineData(null, "/b", "/b")]
    public void Texts_are_joined_by_one_separator(string? dir, string file, string joined)
    {
        Assert.Equal(joined, dir.EasySub(file));
    }

    [Fact]
    public void Names_and_endings_change_by_themselves()
    {
        // A closing backslash counts as a separator, and removing takes away one slash, not both.
        Assert.Equal(("a/", "a\\", "a/"), ("a".AddDirEndSlash(), "a\\".AddDirEndSlash(), "a//".RemoveDirEndTag()));
        Assert.Equal(("data.XML", "data.xml"), ("data.XML".AddExtIfNotHas(".xml"), "data".AddExtIfNotHas(".xml")));
        // ReplaceFileExt1 leaves a name without an ending alone, whereas ReplaceFileExt adds one.
        Assert.Equal(("x/readme", "x/a.c"), ("x/readme".ReplaceFileExt1(".c"), "x/a.b".ReplaceFileExt1(".c")));
        Assert.Equal("/x/readme.md", "/x/readme".ReplaceFileExt(".md"));
        Assert.Equal("/x/b.txt", "/x/a.txt".ReplaceFileName("b"));
        Assert.Equal("/x/a_1.txt", "/x/a.txt".ReplaceFileName("_1", (suffix, name) => name + suffix));
        // The dot in the folder "a.b" must not be taken for the start of an ending.
        Assert.Equal(("a.b/c_x.txt", "a.b/c_x"), ("a.b/c.txt".AddSufToFileName("_x"), "a.b/c".AddSufToFileName("_x")));
        // Names run from the file, without its ending, up to the root.
        Assert.Equal(["c", "b", "a", "/"], "/a/b/c.txt".EnumAllNamesOfFile());
        Assert.Equal(("", "b", "/"), ("/a/b/".ShortName(), "/a/b/".FolderShortName(), "/a".PathRoot()));
    }
}

public sealed class ModuleTests : InTempFolder
{
    private const string Resource = "Base.Tests.Files.Resource.txt";

    [Fact]
    public void A_module_tells_its_resources_and_age()
    {
        Assert.Equal("青岚谷\n", OtherExts.LoadEmbededResource<ModuleTests>(Resource));
        // The old text is longer than the resource, so any rest of it would show after saving.
        var file = Write("copy.txt", "a much longer text than the resource has");
        Assert.Equal("青岚谷\n", typeof(ModuleTests).SaveEmbededResource(Resource, file).ReadAllText());
        // A missing resource must throw before the target is touched.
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
        // An exit code other than 0 becomes an exception that quotes the command.
        Assert.Equal("程序执行错误 sh -c \"exit 1\" ",
            Assert.Throws<Exception>(() => MiscInWin.CaptureConsole("sh", "-c \"exit 1\"")).Message);
        MiscInWin.StartConsoleExe("touch", "here", dryRun: false, noWindow: true, Root);
        // A dry run starts nothing, so only "here" appears in Root, the working folder.
        MiscInWin.StartConsoleExe("touch", "there", dryRun: true, noWindow: true, Root);
        Assert.Equal("here", Tree(""));
        Assert.Equal("程序执行异常[false ]", Assert.Throws<Exception>(() => MiscInWin.StartConsoleExe("false", "", false, true, null)).Message);
    }

    [Fact]
    public void Types_are_sorted_in_place()
    {
        List<Type> types = [typeof(Misc45.DummyInner), typeof(int[]), typeof(int), typeof(Dummy)];
        // The given list is sorted itself and returned, not a copy.
        Assert.Same(types, Misc45.SortPretty(types));
        Assert.Equal([typeof(int), typeof(int[]), typeof(Dummy), typeof(Misc45.DummyInner)], types);
        Assert.Equal([Write("a/b/c")], Misc45.EnumAllFiles(Root));
        Assert.Empty(Misc45.EnumAllFiles(Write("file")));
    }
}

/// <summary>Gives each test an empty folder.</summary>
public abstract class InTempFolder : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so this initializer makes a new
    /// folder each time, and Dispose removes it afterwards.
    /// </summary>
    protected string Root { get; } = Directory.CreateTempSubdirectory("base-tests").FullName;

    public void Dispose()
    {
        // Links below Root are removed themselves, without following them to their targets.
        Directory.Delete(Root, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Writes a file, whose folders come into being.</summary>
    protected string Write(string path, string text = "") => Root.Sub(path).WriteAllTextF(text);

    /// <summary>All files below a folder, as sorted relative paths.</summary>
    protected string Tree(string folder) => string.Join(' ', Directory
        .EnumerateFiles(Root.Sub(folder), "*", SearchOption.AllDirectories)
        .Select(Root.Sub(folder).GetRelativePath).Order(StringComparer.Ordinal));
}

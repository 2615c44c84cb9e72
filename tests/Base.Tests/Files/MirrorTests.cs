/*
 * Checks one-way folder mirroring from data to data2, and the classes that notice changed files.
 * Most tests lay out both folders, run Mirror and compare its summary text, which counts files and
 * folders per action, and then the resulting tree. The counts appear in a fixed order and those of
 * zero are left out, so a change in what is counted shows up in many expected texts.
 */
using System.Text.RegularExpressions;
using MLib.Files;

namespace Base.Tests.Files;

public sealed class MirrorTests : InTempFolder
{
    private string Src => Root.Sub("data");

    /// <summary>Its name begins like the source's.</summary>
    private string Dst => Root.Sub("data2");

    private string Mirror(InputParamsEx options) => new SyncEx(Src, Dst).Start(options).Info;

    [Fact]
    public void A_mirror_shows_what_changed()
    {
        Write("data/a.txt", "a");
        Write("data/sub/b.txt", "b");
        Write("data/.hidden", "h");
        var (first, again) = (new LineLogger(), new LineLogger());
        EasySyncEx.Mirror(Src, Dst, first);
        EasySyncEx.Mirror(Src, Dst, again);
        // New are a.txt and sub/b.txt, ignored is .hidden. The second run finds both unchanged and
        // logs nothing but its summary.
        Assert.Equal("新建[2] 忽略[1] ", first.Lines[^1]);
        Assert.Equal(["保持[2] 忽略[1] "], again.Lines);
        Assert.Equal("a.txt sub/b.txt", Tree("data2"));

        Write("data/a.txt", "changed");
        Write("data2/extra/deep/x", "x");
        Write("data2/.hidden", "old");
        File.SetAttributes(Dst.Sub("sub/b.txt"), FileAttributes.ReadOnly);
        File.Delete(Src.Sub("sub/b.txt"));
        // Deleted are the read-only sub/b.txt and the destination's .hidden; extra goes as one
        // folder, without counting x. The ignored file is the source's .hidden.
        Assert.Equal("更新[1] 删除[2] 忽略[1] 目录删除[1] ", Mirror(new() { ExcludeHidden = true, DeleteFromDest = true }));
        Assert.Equal(("a.txt", "changed"), (Tree("data2"), Dst.Sub("a.txt").ReadAllText()));
        Assert.Equal("目录同步没有任何操作", new SyncEx(Root.Sub("none"), Dst).Start().Info);
    }

    [Fact]
    public void Patterns_leave_out_and_protect()
    {
        Write("data/a.txt");
        Write("data/a.meta");
        Write("data/Temp/x");
        Write("data2/_Keep/y");
        Write("data2/_Keep2/y");
        Write("data2/a.meta");
        Write("data2/own.ini");
        var options = new InputParamsEx
        {
            DeleteFromDest = true,
            ExcludeFiles = [new(@"\.meta$")],
            ExcludeDirs = [new("^temp", RegexOptions.IgnoreCase)],
            DeleteExcludeFiles = [new("ini$")],
            DeleteExcludeDirs = [new("^_Keep($|/)")],
        };
        // New is a.txt, deleted and ignored are the two a.meta files. _Keep2 is deleted because
        // the pattern ends the name after _Keep, and Temp is ignored despite its capital.
        Assert.Equal("新建[1] 删除[1] 忽略[1] 目录删除[1] 目录忽略[1] ", Mirror(options));
        Assert.Equal("_Keep/y a.txt own.ini", Tree("data2"));
        // With include patterns, whatever matches none is ignored: both files and Temp.
        Assert.Equal("忽略[2] 目录忽略[1] ", Mirror(new() { IncludeFiles = [new("none")], IncludeDirs = [new("^_")] }));
    }

    [Fact]
    public void A_mirror_reaches_nothing_behind_links()
    {
        var precious = Write("outside/a.txt", "precious");
        Write("data/sub/a.txt", "a");
        Write("data/a.txt", "a");
        Directory.CreateSymbolicLink(Src.Sub("loop"), Src);
        Dst.CreateDir();
        Directory.CreateSymbolicLink(Dst.Sub("sub"), Root.Sub("outside"));
        Directory.CreateSymbolicLink(Dst.Sub("extra"), Root.Sub("outside"));
        File.CreateSymbolicLink(Dst.Sub("a.txt"), precious);
        // The source's loop is skipped. Links in the destination give way to real files and
        // folders; writing through them would have changed outside/a.txt.
        Assert.Equal("新建[1] 更新[1] 目录删除[1] 目录忽略[1] ", Mirror(new() { DeleteFromDest = true }));
        Assert.Equal(("a.txt sub/a.txt", "precious"), (Tree("data2"), precious.ReadAllText()));
    }

    [Fact]
    public void A_linked_file_is_copied_once()
    {
        Src.CreateDir();
        File.CreateSymbolicLink(Src.Sub("link"), Write("outside/a.txt", "precious"));
        File.CreateSymbolicLink(Src.Sub("gone"), Root.Sub("nowhere"));
        // A link to a file is copied as its content, and a link to nowhere is ignored. The second
        // run keeps the copy.
        Assert.Equal(("新建[1] 忽略[1] ", "保持[1] 忽略[1] "), (Mirror(new()), Mirror(new())));
        Assert.Equal("precious", Dst.Sub("link").ReadAllText());
    }

    [Fact]
    public void A_file_takes_the_place_of_a_folder()
    {
        Write("src/a", "file");
        Write("dst/a/b");
        Assert.True(Root.Sub("src").MirrorFolderTo(Root.Sub("dst")));
        Assert.Equal("a", Tree("dst"));
        // A missing source returns false and must not empty the destination.
        Assert.False(Root.Sub("nothing").MirrorFolderTo(Root.Sub("dst")));
        Assert.Equal("a", Tree("dst"));
    }

    [Fact]
    public void Folders_in_each_other_are_no_mirrors()
    {
        Write("data/sub/a");
        // Refused are the same folder and either one inside the other; data2 beside data is fine,
        // though the names begin alike.
        foreach (var (src, dst) in new[] { (Src, Src), (Src, Src.Sub("sub")), (Src.Sub("sub"), Src) })
            Assert.EndsWith(" cannot contain each other", Assert.Throws<Exception>(() => new SyncEx(src, dst).Start()).Message);
        // Patterns that protect from deletion are refused unless DeleteFromDest is set.
        Assert.Throws<Exception>(() => Mirror(new() { DeleteExcludeDirs = [new("x")] }));
        Src.MirrorFolderTo(Src.Sub("sub"));
        Assert.Equal("sub/a", Tree("data"));
    }

    [Fact]
    public void Changed_files_are_told_once()
    {
        Write("data/a.xml", "1");
        Write("data/a.txt", "1");
        var updater = new FolderUpdater(Src, "xml", topFolderOnly: false);
        var watcher = new FileSysManualWatcher(Src, SearchOption.AllDirectories, "*");
        // The first call reports files that were there already, whereas the watcher starts from
        // the state it found when created.
        Assert.Equal(["a.xml"], updater.GetNewFiles().Select(one => one.Name));
        Assert.Empty(updater.GetNewFiles());
        Assert.False(watcher.CheckIfChanged());

        // A time one second ahead is surely later than anything seen so far.
        File.SetLastWriteTimeUtc(Write("data/sub/b.xml"), DateTime.UtcNow.AddSeconds(1));
        Assert.Equal(["b.xml"], updater.GetNewFiles().Select(one => one.Name));
        // The first check sees the new file and takes over the new state, so the second reports
        // nothing.
        Assert.True(watcher.CheckIfChanged() && !watcher.CheckIfChanged());
        File.Delete(Src.Sub("a.txt"));
        Assert.True(watcher.CheckIfChanged());
    }
}

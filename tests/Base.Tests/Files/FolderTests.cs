/*
 * Checks clearing, measuring, listing and deleting of folders, above all that these stay inside
 * the given tree. TreeWithLinks builds two files of 10 and 30 bytes plus links that lead outside
 * or back into the tree, and the clearing and size tests start from it. The clearing theory runs
 * the same checks on every method in Clearings, so a new way to clear a folder belongs in that
 * list.
 */
using MLib.Files;

namespace Base.Tests.Files;

public sealed class FolderTests : InTempFolder
{
    /// <summary>A tree with a file outside, to which a linked folder and a linked file lead.</summary>
    private string TreeWithLinks()
    {
        Write("tree/a.txt", new('a', 10));
        Write("tree/sub/b.txt", new('b', 30));
        Write("outside/precious.txt", "precious");
        Directory.CreateSymbolicLink(Root.Sub("tree/sub/link"), Root.Sub("outside"));
        // A walk that followed this link would enter the same tree again and again.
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

    [Theory]
    [MemberData(nameof(Clearings), DisableDiscoveryEnumeration = true)]
    public void Clearing_a_folder_never_leaves_it(string name, Action<string> clear)
    {
        var tree = TreeWithLinks();
        File.SetAttributes(tree.Sub("a.txt"), FileAttributes.ReadOnly);
        clear(tree);
        Assert.True(tree.DirEmpty(), name);
        // Clearing has to remove the links themselves; following one would delete this file.
        Assert.Equal("precious", Root.Sub("outside/precious.txt").ReadAllText());
    }

    [Fact]
    public void Lists_and_sizes_stay_in_the_tree()
    {
        var tree = TreeWithLinks();
        File.Delete(tree.Sub("file link"));
        Assert.Equal(["a.txt", "b.txt"], tree.GetAllFiles().Select(one => one.Name));
        Assert.Equal((40, "40B", "0B"), (tree.FolderSizeG(), tree.SafeFolderSizeG(), tree.Sub("none").SafeFolderSizeG()));
        // Sizes are per folder without subfolders, so 30 and 10 add up to the 40 above.
        Assert.Equal([new(tree.Sub("sub"), 30), new(tree, 10)], tree.AllFolderSize());

        Assert.Null(tree.SafeClearDirectory(keepFolder: true));
        Assert.True(tree.Sub("sub/link").ExistsAsFolder() && tree.FolderSizeG() == 0);
    }

    [Fact]
    public void Files_are_listed_by_ending()
    {
        Write("a.xls");
        Write("b.xlsx");
        Write("sub/c.xls");
        // An ending is compared in full, which keeps b.xlsx out of the "xls" files.
        Assert.Equal([Root.Sub("a.xls")], Root.GetFilesByExtension("xls", SearchOption.TopDirectoryOnly));
        Assert.Equal(2, Root.GetFilesByExtension("xls", SearchOption.AllDirectories).Length);
        Assert.Empty(Root.Sub("none").GetXLSXFiles());
    }

    [Fact]
    public void What_is_missing_is_deleted_already()
    {
        var none = Root.Sub("none/file");
        Assert.Equal((none, none, none), (none.Delete(), none.SafeDeleteFile(), none.ClearDirectory()));
        none.DelFolder();
        none.SafeDelFolder();
        Assert.Null(none.SafeClearDirectory());
        // There is nothing to create for null or a blank, so the input is handed back.
        Assert.Equal((null, " "), (((string?)null).CreateDir(), " ".CreateDir()));
    }

    [Fact]
    public void Build_results_are_found_at_all_levels()
    {
        Write("app/bin/obj/x");
        Write("app/obj/x");
        Write("app/Obj/x");
        var lines = new List<string>();
        Root.ClearSolution(lines.Add);
        // Two deletions succeed; the third line is for app/bin/obj, which was already gone with
        // app/bin.
        Assert.Equal(3, lines.Count);
        Assert.Contains("app/bin deleted.", lines);
        Assert.Contains("app/obj deleted.", lines);
        Assert.Contains(lines, one => one.StartsWithG("app/bin/obj 删除失败： System.IO.DirectoryNotFoundException"));
        Assert.Equal("app/Obj/x", Tree(""));
    }
}

/*
 * Checks the folder, file and form-encoding helpers of Mini against real files. xUnit makes a new
 * instance for each test case, so every case gets its own temporary root, which Dispose deletes
 * with all its content.
 */
using System.Text;

namespace Base.Tests.Logging;

public sealed class MiniFolderTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("base-tests").FullName;

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void A_folder_is_found_beside_one_above()
    {
        var deep = Directory.CreateDirectory(Path.Combine(root, "a", "b")).FullName;
        var wanted = Directory.CreateDirectory(Path.Combine(root, "wanted")).FullName;
        // The search climbs from root/a/b until a folder on the way has a child "wanted", here
        // root itself.
        Assert.Equal(wanted, Mini.GetFolder(deep, "wanted"));
        Assert.Equal(wanted, Mini.SubOrSib(deep, ".../wanted"));
        // Without the ".../" prefix the path is only joined; the folder need not exist.
        Assert.Equal(Path.Combine(deep, "wanted"), Mini.SubOrSib(deep, "wanted"));
        Assert.Null(Mini.GetFolder(deep, "no such folder"));
        Assert.Equal("找不到目录[no such folder]", Assert.Throws<Exception>(() => Mini.GetFolderOrThrow(deep, "no such folder")).Message);
    }

    [Fact]
    public void Assets_are_told_by_folder_and_ending()
    {
        var top = Mini.CreateFolderExtCondition("Assets/UI", true, ".png", ".jpg");
        // With true, only files directly in the folder match. "Assets/UIx" shows that the folder
        // name must end there, not merely begin alike.
        Assert.Equal([true, false, false, false], new[] { "Assets/UI/a.png", "Assets/UI/sub/a.png", "Assets/UIx/a.png", "Assets/UI/a.txt" }.Select(one => top(one)));
        Assert.True(Mini.CreateFolderExtCondition("Assets/UI/", false, ".png")("Assets/UI/sub/a.png"));
    }

    [Fact]
    public void Only_old_log_files_go()
    {
        var (old, young, other) = (Path.Combine(root, "old.log"), Path.Combine(root, "young.log"), Path.Combine(root, "old.txt"));
        foreach (var file in new[] { old, young, other })
            File.WriteAllText(file, "");
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-4));
        // As old as the deleted log, so only its ending can save it.
        File.SetLastWriteTimeUtc(other, DateTime.UtcNow.AddDays(-4));
        Mini.ClearLogFile(root, TimeSpan.FromDays(3));
        Assert.Equal([false, true, true], new[] { old, young, other }.Select(File.Exists));
        // A missing folder is no error.
        Mini.ClearLogFile(Path.Combine(root, "missing"), TimeSpan.Zero);
    }

    [Fact]
    public void A_copied_folder_keeps_what_was_there()
    {
        var (from, to) = (Path.Combine(root, "from"), Path.Combine(root, "to"));
        Directory.CreateDirectory(Path.Combine(from, "sub"));
        Directory.CreateDirectory(to);
        File.WriteAllText(Path.Combine(from, "a"), "new");
        File.WriteAllText(Path.Combine(from, "sub", "b"), "b");
        File.WriteAllText(Path.Combine(to, "a"), "old");
        // Without overwriting, the copy still adds what is missing: "a" stays "old" while sub/b
        // arrives.
        Mini.DirectoryCopy(from, to, copySubDirs: true, overWrite: false);
        Assert.Equal(("old", "b"), (File.ReadAllText(Path.Combine(to, "a")), File.ReadAllText(Path.Combine(to, "sub", "b"))));
        Mini.DirectoryCopy(from, to, copySubDirs: false, overWrite: true);
        Assert.Equal("new", File.ReadAllText(Path.Combine(to, "a")));
    }

    [Theory]
    [InlineData("a b&c", "a+b%26c")]
    [InlineData("契~", "%e5%a5%91%7e")]
    [InlineData("Az09!()*-._", "Az09!()*-._")]
    [InlineData("", "")]
    public void Bytes_are_escaped_for_forms(string text, string expected)
    {
        // The leading "x" must not show up in the result, which proves that the offset of 1 is
        // respected.
        var bytes = Encoding.UTF8.GetBytes("x" + text);
        var escaped = Mini.UrlEncode("test", bytes, 1, bytes.Length - 1);
        // Size, not the length of Data, bounds the result, and it is read before Dispose gives the
        // buffer up.
        Assert.Equal(expected, Encoding.UTF8.GetString(escaped.Data.AsSpan(0, escaped.Size)));
        escaped.Dispose();
        // Offset 1 plus the full length runs one byte past the end.
        Assert.Throws<ArgumentOutOfRangeException>("count", () => Mini.UrlEncode("test", bytes, 1, bytes.Length));
        Assert.Throws<ArgumentNullException>("bytes", () => Mini.UrlEncode("test", null, 0, 1));
    }
}

/*
 * Tests that a version's files are unpacked into a folder once and then reused, also after a
 * failure and with two callers at once. Each test works in its own temporary root, and the
 * callback that fills the folder shows when and how often unpacking happens.
 */
namespace QinglanValley.Tests;

public sealed class UnpackedVersionsTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void Each_version_is_unpacked_once()
    {
        var unpacked = 0;
        // Makes a new object for each call, so only what lies on disk can tell that a version is
        // already there.
        string Folder(string version) => new UnpackedVersions(root).Folder(version, folder =>
        {
            File.WriteAllText(Path.Combine(folder, "rule"), version);
            unpacked++;
        });

        Assert.Equal("1", File.ReadAllText(Path.Combine(Folder("1"), "rule")));
        Assert.Equal("2", File.ReadAllText(Path.Combine(Folder("2"), "rule")));
        Assert.Equal(Folder("1"), Folder("1"));
        // Four calls asked for two versions, so the callback ran twice.
        Assert.Equal(2, unpacked);
    }

    [Fact]
    public void What_was_interrupted_is_not_taken_for_whole()
    {
        Assert.Throws<InvalidDataException>(() => new UnpackedVersions(root).Folder("1", folder =>
        {
            File.WriteAllText(Path.Combine(folder, "first"), "");
            throw new InvalidDataException();
        }));
        // The exception reaches the caller, and the half-filled folder must be gone by then.
        Assert.Empty(Directory.GetDirectories(root));
        var folder = new UnpackedVersions(root).Folder("1", folder => File.WriteAllText(Path.Combine(folder, "second"), ""));
        Assert.Equal("second", Path.GetFileName(Assert.Single(Directory.GetFiles(folder))));
    }

    [Fact]
    public void Two_games_that_start_at_once_get_the_same_files()
    {
        using var both = new Barrier(2);
        var found = new string[2];
        Parallel.For(0, 2, new() { MaxDegreeOfParallelism = 2 }, i => found[i] = new UnpackedVersions(root).Folder("1", folder =>
        {
            // Holds each callback until the other has started too, so both unpack at once. The
            // limit of ten seconds keeps a single caller from waiting forever.
            both.SignalAndWait(TimeSpan.FromSeconds(10));
            File.WriteAllText(Path.Combine(folder, "rule"), "");
        }));
        Assert.Equal(found[0], found[1]);
        Assert.Equal(found[0], Assert.Single(Directory.GetDirectories(root)));
        Assert.True(File.Exists(Path.Combine(found[0], "rule")));
    }
}

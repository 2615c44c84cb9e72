/*
 * Tests saving files so that a failure leaves the old content, and the writer that appends to a
 * file in the background. SafeSave writes a draft beside the target, makes dated backups of the
 * old and new content, and only then replaces the target; the result arrives through a callback.
 * NextSaveSeq gives out numbers per path, and a save whose number is no longer the newest is
 * refused as expired. FileSaverTests works in a temporary folder of its own for each test and
 * deletes it afterwards.
 */
using System.Text;
using static KXFrameWork.Common.FileSaver;

namespace Base.Tests.Formats;

public sealed class FileSaverTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("formats-tests").FullName;
    private readonly string save;

    public FileSaverTests() => save = Path.Combine(folder, "profile.sav");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static SaveResult Save(string path, int seq, string content, string? backups = "bk")
    {
        SaveResult? result = null;
        SafeSave(path, "存档", seq, Encoding.UTF8.GetBytes(content), backups, "备份", one => result = one);
        // Relies on the callback having run by the time SafeSave returns; otherwise the result
        // would still be null.
        return result!.Value;
    }

    private SaveResult SaveNext(string content, string? backups = "bk") => Save(save, NextSaveSeq(save), content, backups);

    /// <summary>
    /// The names start with the date and time, so ordinal order is also order in time, oldest
    /// first.
    /// </summary>
    private string[] Backups => [.. Directory.GetFiles(Path.Combine(folder, "bk")).Order(StringComparer.Ordinal)];

    private static void Age(string file, int day) => File.SetLastWriteTime(file, new DateTime(2024, 3, day, 20, 15, 7));

    [Fact]
    public void Backups_have_the_old_content_and_the_new()
    {
        Assert.Equal(SaveResult.Success, Save(save, 0, "1"));
        Assert.Single(Backups);
        // The first save already made a backup of its own content. It is removed so that the next
        // save starts with an empty backup folder.
        File.Delete(Backups[0]);
        Age(save, 15);
        // A file with the same name but another extension counts as an older save. It goes to the
        // backups under its own write time and then disappears from the folder, as the last check
        // on the folder shows.
        var older = Path.Combine(folder, "profile.dat");
        File.WriteAllText(older, "0");
        Age(older, 14);

        Assert.Equal(SaveResult.Success, SaveNext("2"));
        Assert.Equal("2", File.ReadAllText(save));
        Assert.Equal(["[2024_0314_201507]profile.dat", "[2024_0315_201507]profile.sav"], Backups[..2].Select(Path.GetFileName));
        Assert.Equal(["0", "1", "2"], Backups.Select(File.ReadAllText));
        Assert.Equal([save], Directory.GetFiles(folder));

        Assert.Equal(SaveResult.Success, SaveNext("3", backups: null));
        Assert.Equal("3", File.ReadAllText(save));
        Assert.Equal(3, Backups.Length);
    }

    [Fact]
    public void A_failure_at_any_step_leaves_the_old_content()
    {
        File.WriteAllText(save, "old");
        Age(save, 15);
        var now = DateTime.Now;
        // A directory in place of a file makes writing to that path fail, which stops the save at
        // a chosen step. The new backup is named after the current second, so the names for a
        // whole minute are blocked.
        var steps = new Dictionary<string, string[]>
        {
            ["draft"] = [save + "._KXTempFile"],
            ["old backup"] = [Path.Combine(folder, "bk", "[2024_0315_201507]profile.sav")],
            ["new backup"] = [.. Enumerable.Range(0, 60).Select(s => Path.Combine(folder, "bk", $"[{now.AddSeconds(s):yyyy_MMdd_HHmmss}]profile.sav"))],
        };
        foreach (var (step, blocked) in steps)
        {
            foreach (var one in blocked)
                Directory.CreateDirectory(one);
            Assert.True(SaveNext(step) == SaveResult.Fail, step);
            Assert.Equal("old", File.ReadAllText(save));
            foreach (var one in blocked)
                Directory.Delete(one);
        }
        Assert.Equal(SaveResult.Success, SaveNext("new"));
        Assert.Equal("new", File.ReadAllText(save));

        // Here the target itself is a directory, so the last step fails. By then the draft is
        // complete and stays with the new content, until ClearTempFile removes it.
        var taken = Directory.CreateDirectory(Path.Combine(folder, "taken.sav")).FullName;
        Assert.Equal(SaveResult.Fail, Save(taken, 0, "kept"));
        Assert.Equal("kept", File.ReadAllText(taken + "._KXTempFile"));
        FileSaveCleaner.ClearTempFile(folder);
        Assert.Equal([save], Directory.GetFiles(folder));
    }

    [Fact]
    public void Only_the_newest_content_is_saved()
    {
        // Both spellings of the path lead to the same file and share one counter.
        Assert.Equal((1, 2), (NextSaveSeq(save), NextSaveSeq(Path.Combine(folder, ".", "profile.sav"))));
        Assert.True(Expired(save, 1));
        Assert.False(Expired(save, 2));
        Assert.Equal(SaveResult.Expired, Save(save, 1, "stale"));
        Assert.False(File.Exists(save));

        // The action isn't called for a missing file, but the locked read still takes number 3.
        // That is why the save with number 2 is expired and the one with 3 succeeds.
        LockedTryRead(save, () => Assert.Fail("There is no file."), _ => { });
        Assert.Equal(SaveResult.Expired, Save(save, 2, "stale"));
        Assert.Equal(SaveResult.Success, Save(save, 3, "new"));

        Exception? seen = null;
        LockedTryRead(save, () => throw new InvalidDataException(), e => seen = e);
        Assert.IsType<InvalidDataException>(seen);
        Assert.Equal("new", LockedRead(save, () => File.ReadAllText(save)));
        // The two reads above took 4 and 5, even though the first of them threw.
        Assert.Equal(6, NextSaveSeq(save));
    }

    [Fact]
    public void A_full_disk_is_reported()
    {
        File.WriteAllText(save, "old");
        // As long as this file is in the working directory, saving behaves as on a full disk.
        File.WriteAllText("SimuFileSaveException.txt", "");
        try
        {
            var disks = new List<string>();
            FileSaverConfig.OnDiskFull = disks.Add;
            Assert.Equal(SaveResult.Fail, SaveNext("new"));
            // An exception from the handler must not escape from the save, which still reports
            // Fail.
            FileSaverConfig.OnDiskFull = _ => throw new InvalidOperationException();
            Assert.Equal(SaveResult.Fail, SaveNext("new"));
            Assert.Equal([FileSaveCleaner.GetDiskName(save)], disks);
        }
        finally
        {
            FileSaverConfig.OnDiskFull = null;
            File.Delete("SimuFileSaveException.txt");
        }
        Assert.Equal("old", File.ReadAllText(save));
        // An exception from the result callback is held back too, and the content is written all
        // the same.
        SafeSave(save, "", NextSaveSeq(save), [1], null, null, _ => throw new InvalidOperationException("It goes no further."));
        Assert.Equal([1], File.ReadAllBytes(save));
    }

    [Fact]
    public void Errors_of_the_system_are_recognised()
    {
        // On Linux, writing to this device fails with the error of a full disk. Systems that lack
        // it skip the check.
        if (File.Exists("/dev/full"))
            Assert.True(FileSaveCleaner.IsDiskFullException(Assert.Throws<IOException>(() => File.WriteAllText("/dev/full", "x"))));
        File.WriteAllText(save, "");
        using (File.Open(save, FileMode.Open, FileAccess.Write, FileShare.None))
            Assert.True(FileSaveCleaner.IsSharingViolationException(Assert.Throws<IOException>(() => File.OpenRead(save))));
        Assert.False(FileSaveCleaner.IsDiskFullException(new FileNotFoundException()));
        Assert.Equal("D", FileSaveCleaner.GetDiskName(@"D:\Game\Save\a.sav"));
        Assert.Equal("", FileSaveCleaner.GetDiskName("a.sav"));
    }

    [Fact]
    public void The_newest_backups_of_each_file_stay()
    {
        foreach (var name in new[] { "1]profile.sav", "2]profile.sav", "3]profile.DAT", "4]profile.sav", "5]profile.dat", "6]Profile.sav", "7]profile.sav", "1]profile2.sav" })
            File.WriteAllText(Path.Combine(folder, "[2024_0315_20150" + name), "");
        File.WriteAllText(Path.Combine(folder, "profile.sav"), "");
        // The name is compared without case, and its extensions count together. Seven backups
        // match, so keeping 3 removes numbers 1 to 4. The undated profile.sav and the backup of
        // profile2 don't match, which leaves 5 of the 9 files.
        Assert.Equal((4, 4), FileSaveCleaner.ClearBakFolder(folder, "PROFILE", 3));
        Assert.Equal(5, Directory.GetFiles(folder).Length);
        Assert.True(File.Exists(Path.Combine(folder, "[2024_0315_201505]profile.dat")));
        Assert.Equal((0, 0), FileSaveCleaner.ClearBakFolder(folder + "x", "profile", 3));
    }
}

public sealed class AsyncFileWriterTests
{
    [Fact]
    public async Task What_is_written_arrives_in_order()
    {
        var path = Path.GetTempFileName();
        // Longer than the 79,200 bytes written below, so old bytes would remain at the end if the
        // file weren't emptied on opening.
        File.WriteAllBytes(path, new byte[500_000]);
        var writer = AsyncFileBuilder.Create(path);
        var data = new byte[10];
        for (var i = 0; i < 20_000; i++)
        {
            // The array is filled again right after each Write, so the writer must have its own
            // copy of the bytes by the time Write returns.
            BitConverter.TryWriteBytes(data.AsSpan(3), i);
            writer.Write(data, 3, i % 100 == 0 ? 0 : 4);
        }
        await writer.CloseAsync();
        // Writing after the close must neither throw nor change the file, and Dispose may follow
        // CloseAsync.
        writer.Write(data, 0, 4);
        writer.Dispose();
        var expected = Enumerable.Range(0, 20_000).Where(i => i % 100 != 0).SelectMany(BitConverter.GetBytes);
        Assert.Equal(expected, File.ReadAllBytes(path));
        File.Delete(path);
    }

    [Fact]
    public async Task An_error_ends_it_and_closes_the_file()
    {
        var file = new Full();
        var writer = new AsyncFileWriter(file);
        writer.Write([1, 2], 0, 2);
        // The write happens in the background, so its error comes out of CloseAsync and not out of
        // Write.
        Assert.Equal("full", (await Assert.ThrowsAsync<IOException>(writer.CloseAsync)).Message);
        // A MemoryStream stops being writable once it is disposed, which shows that the file was
        // closed despite the error.
        Assert.False(file.CanWrite);
    }

    private sealed class Full : MemoryStream
    {
        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
            throw new IOException("full");
    }

    [Fact]
    public async Task All_files_can_be_switched_off()
    {
        AsyncFileWriterBuildConfig.Fake = true;
        try
        {
            // With Fake on, the path isn't opened, so a folder that doesn't exist does no harm.
            using var writer = AsyncFileBuilder.Create("/nowhere/x");
            writer.Write([1], 0, 1);
            await writer.CloseAsync();
        }
        finally
        {
            AsyncFileWriterBuildConfig.Fake = false;
        }
    }
}

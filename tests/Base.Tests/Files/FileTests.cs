using MLib.Files;

namespace Base.Tests.Files;

public sealed class FileTests : InTempFolder
{
    [Fact]
    public void Writers_make_the_folder_and_readers_tell_what_is_missing()
    {
        var file = Write("x/y/z.txt", "青岚");
        Assert.Equal(("青岚", 6, "青岚"), (file.ReadAllText(), file.FileSize(), file.TryReadFirstLine()));
        Assert.True(file.Exists() && file.ExistsAsFile() && file.GetDir().Exists() && !file.GetDir().ExistsAsFile());

        new[] { "a", "b" }.SaveAllLinesToFileG(file);
        file.AppendLine("c");
        Assert.Equal(["a", "b", "c"], file.ReadAllLines());
        file.CreateEmpty();
        Assert.Equal((0, null), (file.FileSize(), file.TryReadFirstLine()));

        string? none = null;
        Assert.False(none.Exists() || none.ExistsAsFile() || none.TryReadAllText(out _) || none.SafeCopyFileTo("x") || file.FileEquals(none));
        Assert.Equal((0, null), (none.SafeFileSize(), none.SafeReadAllBytes()));
        Assert.Equal("路径不存在 [no]", Assert.Throws<Exception>(() => "no".IsHidden()).Message);
        Assert.Equal("no不存在", Assert.Throws<Exception>(() => "no".LastWriteTime()).Message);
    }

    [Fact]
    public void A_file_is_replaced_as_a_whole_and_nothing_beside_it()
    {
        var (file, other) = (Write("data", "old"), Write("data.part", "half"));
        Parallel.For(0, 200, i => file.ReplaceBy(stream => stream.Write("whole"u8)));
        Assert.Throws<FormatException>(() => file.ReplaceBy(stream =>
        {
            stream.Write("damaged"u8);
            throw new FormatException();
        }));
        file.ReplaceBy(static stream => stream.Dispose());
        Assert.Equal(("", "half"), (file.ReadAllText(), other.ReadAllText()));
        file.ReplaceBy(static stream => stream.Write("whole"u8));
        Assert.Equal(("whole", "data data.part"), (file.ReadAllText(), Tree(".")));
    }

    [Fact]
    public void What_a_killed_writer_left_is_gone_after_a_day()
    {
        var (old, young, other) = (Write($"x/.{Guid.NewGuid():N}.part", "half"), Write($"x/.{Guid.NewGuid():N}.part", "half"), Write("x/.mine.part", "mine"));
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-2));
        File.SetLastWriteTimeUtc(other, DateTime.UtcNow.AddDays(-2));
        Root.Sub("x/file").ReplaceBy(static stream => stream.Write("whole"u8));
        Assert.Equal((false, true, true), (File.Exists(old), File.Exists(young), File.Exists(other)));
    }

    [Fact]
    public void A_link_is_read_to_the_end_of_its_file()
    {
        var file = Write("file", new('a', 1000));
        var link = File.CreateSymbolicLink(Root.Sub("link"), file).FullName;
        Assert.Equal((1000, 1000), (link.FileSize(), link.ReadAllBytes().Length));
        using var stream = link.ReadToPooledStream("Test");
        Assert.Equal((1000, 0), (stream.Length, stream.Position));
        Assert.True(link.FileEquals(file));
    }

    [Fact]
    public void A_file_can_be_read_while_it_is_written()
    {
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
        var holder = file.OpenWriteStream();
        Assert.Throws<IOException>(() => file.FileMD5ExWithRetry(0, 2));
        var reading = Task.Run(() => file.FileMD5ExWithRetry(retryMS: 20, retryCount: 500));
        await Task.Delay(50);
        holder.Dispose();
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", await reading);
    }

    [Fact]
    public void Safe_operations_fail_with_a_line_in_the_log()
    {
        var logger = new LineLogger();
        var impossible = Write("file").Sub("below a file");
        Assert.False(impossible.SafeWriteAllText("", logger) || "".SafeSaveToFile(impossible, logger) || impossible.SafeWriteAllBytes([]));
        Assert.Null(impossible.SafeReadAllText(logger));
        Assert.Null(impossible.SafeReadAllText(logger, noWarn: false));
        Assert.Equal(
            [$"写本地文件异常 [{impossible}]", $"写文件异常 [{impossible}]", $"文件不存在，无法读取 [{impossible}]"], logger.Lines);
    }

    [Fact]
    public void Times_pass_from_file_to_file()
    {
        var (old, stamp) = (Write("old"), Root.Sub("new/stamp"));
        old.SetDTFull(new DateTime(2020, 1, 2, 3, 4, 5, DateTimeKind.Utc));
        old.Touch(stamp);
        Assert.True(stamp.SameLastWriteTimeAs(old));
        Assert.Equal((0, 2020), (stamp.FileSize(), stamp.LastWriteTimeUTC().Year));
        Assert.Throws<IOException>(() => old.MoveFileTo(stamp));
        old.CopyFileTo(stamp);
    }
}

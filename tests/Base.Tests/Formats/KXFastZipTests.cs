/*
 * Checks how KXFastZip packs a folder and unpacks archives, with the ZIP classes of .NET and
 * SharpZipLib as the other side. xUnit makes a new instance for each test, so the constructor lays
 * out a fresh source folder and Dispose deletes it with all that was unpacked. The UnZip helper
 * always writes to output and returns the summary from the last logged line, which the tests
 * compare to see what was skipped, overwritten, created or left over.
 */
using System.IO.Compression;
using CompressionMethod = ICSharpCode.SharpZipLib.Zip.CompressionMethod;
using ZipOutputStream = ICSharpCode.SharpZipLib.Zip.ZipOutputStream;

namespace Base.Tests.Formats;

public sealed class KXFastZipTests : IDisposable
{
    /// <summary>
    /// ZIP stores local times in steps of two seconds, so the seconds are even; an odd number would
    /// not come back equal.
    /// </summary>
    private static readonly DateTime time = new(2024, 3, 15, 20, 15, 6, DateTimeKind.Utc);

    private readonly string folder = Directory.CreateTempSubdirectory("formats-tests").FullName;
    private readonly string source, output;

    public KXFastZipTests()
    {
        source = Path.Combine(folder, "source");
        output = Path.Combine(folder, "output");
        // Each file has a role: a name outside ASCII, a nested one, a .META to be ignored, one in
        // a hidden folder and an empty one. Together they hold 4 bytes, the 5:4B of the summaries.
        foreach (var (name, content) in new[] { ("根.txt", "1"), ("a/b/c.txt", "2"), ("a/x.META", "3"), (".hidden/h", "4"), ("empty", "") })
            Put(Path.Combine(source, name), content);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static void Put(string file, string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, content);
        // The time is set last, because writing the content would change it again.
        File.SetLastWriteTimeUtc(file, time);
    }

    /// <summary>
    /// By default the enumeration skips hidden files, so without AttributesToSkip = 0 the one in
    /// .hidden would be missing.
    /// </summary>
    private static string[] FilesIn(string folder) =>
        [.. Directory.GetFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = 0 })
            .Select(file => Path.GetRelativePath(folder, file)).Order(StringComparer.Ordinal)];

    private string UnZip(KXFastZip zip, byte[] archive, string? password = null)
    {
        var lines = new LineLogger();
        zip.UnZip(new MemoryStream(archive), output + "/", password, "释放", lines);
        return lines.Lines[^1].Split(". ")[0];
    }

    [Fact]
    public void Archives_are_as_others_make_them()
    {
        // Three links that must not be followed: one to a folder above itself, which would never
        // end, one to nothing and one to itself. None may appear in the archive.
        Directory.CreateSymbolicLink(Path.Combine(source, "a/up"), source);
        File.CreateSymbolicLink(Path.Combine(source, "a/gone.txt"), Path.Combine(source, "nowhere"));
        File.CreateSymbolicLink(Path.Combine(source, "a/itself.txt"), Path.Combine(source, "a/itself.txt"));
        var archive = new ZipArchive(new MemoryStream(KXFastZip.CreateIgnoreMetaFile().Zip(source, null)));
        Assert.Equal(["a/b/c.txt", "empty", "根.txt"], archive.Entries.Select(one => one.FullName).Order(StringComparer.Ordinal));
        var entry = archive.GetEntry("根.txt")!;
        Assert.Equal((Crc32.GetCrc32("1"), 1), (entry.Crc32, entry.Length));
        Assert.Equal(time, entry.LastWriteTime.DateTime);
        Assert.Equal("1", new StreamReader(entry.Open()).ReadToEnd());

        Assert.Equal("c.txt", new ZipArchive(new MemoryStream(new KXFastZip().Zip(Path.Combine(source, "a/b/c.txt"), null))).Entries.Single().FullName);
        Assert.Equal("[nowhere]不存在，无法压缩。", Assert.Throws<Exception>(() => new KXFastZip().Zip("nowhere", null)).Message);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("密码")]
    public void What_is_there_already_is_left_alone(string? password)
    {
        var zip = new KXFastZip { IncludeHidden = true, CheckCrcBeforeOverwrite = true };
        var archive = zip.Zip(source, password);
        Assert.Equal("释放 压缩包共有[5]个文件:[0:0B跳过/0:0B覆盖/5:4B新建/0多余]", UnZip(zip, archive, password));
        Assert.Equal(FilesIn(source), FilesIn(output));
        Assert.Equal(time, File.GetLastWriteTimeUtc(Path.Combine(output, "a/b/c.txt")));

        // The new content has the same length as the old, so size alone would not show the change.
        // One file is overwritten and the other four, with 3 bytes, are skipped. Only a/extra
        // counts as left over; the link and the files behind it do not.
        File.WriteAllText(Path.Combine(output, "a/b/c.txt"), "?");
        Put(Path.Combine(output, "a/extra"), "");
        Directory.CreateSymbolicLink(Path.Combine(output, "link"), source);
        Assert.Equal("释放 压缩包共有[5]个文件:[4:3B跳过/1:1B覆盖/0:0B新建/1多余被保留]", UnZip(zip, archive, password));

        zip.CleanDstFolder = true;
        Assert.Equal("释放 压缩包共有[5]个文件:[5:4B跳过/0:0B覆盖/0:0B新建/1多余被删除]", UnZip(zip, archive, password));
        // Cleaning must not go through the link in output, or it would delete files of the source.
        Assert.Equal(5, FilesIn(source).Length);
        Assert.False(File.Exists(Path.Combine(output, "a/extra")));

        if (password is not null)
            Assert.ThrowsAny<Exception>(() => UnZip(new KXFastZip(), archive, "wrong"));
    }

    /// <summary>
    /// "../output2/evil" leads to a folder whose path begins with the text of the output path, so
    /// comparing the beginnings without a separator would let it pass. "/fine" and "a/../fine" both
    /// end up as output/fine.
    /// </summary>
    [Theory]
    [InlineData("../evil", false)]
    [InlineData("a/../../evil", false)]
    [InlineData(@"..\evil", false)]
    [InlineData("//evil", false)]
    [InlineData("../output2/evil", false)]
    [InlineData("../dir/", false)]
    [InlineData("/fine", true)]
    [InlineData("a/../fine", true)]
    [InlineData("dir/", true)]
    public void Nothing_is_written_outside_the_folder(string name, bool fine)
    {
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, leaveOpen: true))
            zip.CreateEntry(name).Open().Dispose();
        var before = FilesIn(folder);
        if (fine)
            UnZip(new KXFastZip(), archive.ToArray());
        else
            Assert.Contains($"[{name}]", Assert.Throws<Exception>(() => UnZip(new KXFastZip(), archive.ToArray())).Message);
        // This counts folders as well, which FilesIn does not show, so "dir/" is seen here. Even
        // after a refusal the output folder must exist and be empty.
        Assert.Equal(fine, Directory.EnumerateFileSystemEntries(output).Any());
        Assert.Equal(before, FilesIn(folder).Except(["output/fine"]));
    }

    /// <summary>The output of <c>zip -rX - . | cat</c>: a pipe can't go back to say before each file how large it became.</summary>
    [Fact]
    public void Archives_may_come_out_of_a_pipe()
    {
        UnZip(new KXFastZip(), Convert.FromBase64String(
            "UEsDBAoACAAAAOOhb1gAAAAAAAAAAAAAAAAFAAAAZW1wdHlQSwcIAAAAAAAAAAAAAAAAUEsDBBQACAAIAOOhb1gAAAAAAAAAAAEAAAAFAAAAYS" +
            "50eHQzBABQSwcIt+/cgwMAAAABAAAAUEsBAh4DCgAIAAAA46FvWAAAAAAAAAAAAAAAAAUAAAAAAAAAAAAAAKSBAAAAAGVtcHR5UEsBAh4DFAAI" +
            "AAgA46FvWLfv3IMDAAAAAQAAAAUAAAAAAAAAAQAAAKSBMwAAAGEudHh0UEsFBgAAAAACAAIAZgAAAGkAAAAAAA=="));
        Assert.Equal(["a.txt", "empty"], FilesIn(output));
    }

    [Fact]
    public void A_damaged_archive_is_no_success()
    {
        var archive = new KXFastZip().Zip(source, null);
        var endOfFiles = archive.AsSpan().IndexOf("PK\x01\x02"u8);
        // The last cut falls just before the central directory. All files are whole then, but the
        // missing directory must still be an error.
        for (var length = 0; length <= endOfFiles; length++)
            Assert.ThrowsAny<Exception>(() => new KXFastZip().UnZip(archive[..length], output, null));
    }

    [Theory]
    [InlineData(CompressionMethod.Stored)]
    [InlineData(CompressionMethod.Deflated)]
    public void A_cut_archive_leaves_the_files_that_are_there(CompressionMethod method)
    {
        var archive = new MemoryStream();
        using (var zip = new ZipOutputStream(archive) { IsStreamOwner = false })
        {
            // Random bytes hardly shrink, so the archive is longer than 60,000 bytes with either
            // method and the cut falls inside the picture.
            var picture = Mini.CreateRandomBytes(77_777, 77_778);
            zip.PutNextEntry(new("picture.png") { CompressionMethod = method, Size = picture.Length, Crc = Crc32.GetCrc32(picture) });
            zip.Write(picture);
        }
        // The old file must outlive the failure, so new content may replace it only after it was
        // read completely.
        Put(Path.Combine(output, "picture.png"), "good");

        Assert.ThrowsAny<Exception>(() => new KXFastZip().UnZip(archive.ToArray()[..60_000], output, null));

        Assert.Equal("good", File.ReadAllText(Path.Combine(output, "picture.png")));
    }
}

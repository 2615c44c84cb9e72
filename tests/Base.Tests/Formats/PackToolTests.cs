/*
 * Checks the packed file formats of KXPackTool, the mix of compression and encryption in
 * KXPackToolEx and the forms without a head in KXPackToolRaw. A container is a magic text, one
 * byte for the length of the codec name, the name and the payload; the Container helper builds it
 * by hand so that the tests don't rely on the code they check. Fixed encrypted bytes hold only for
 * the key that all tests share.
 */
using System.Text;

namespace Base.Tests.Formats;

public sealed class PackToolTests
{
    private const string Magic = "ZelFramework.KXConfigTable.FileFormat";

    private static byte[] Container(string name, params ReadOnlySpan<byte> payload) =>
        [.. Encoding.ASCII.GetBytes(Magic), (byte)name.Length, .. Encoding.ASCII.GetBytes(name), .. payload];

    /// <summary>Random at the front and zeros at the end, so that it can be compressed.</summary>
    private static byte[] Data(int size)
    {
        var data = new byte[size];
        // The size is also the seed, so each call with the same size gives equal bytes and tests
        // can call again instead of keeping them.
        new Random(size).NextBytes(data.AsSpan(0, size / 2));
        return data;
    }

    [Fact]
    public void A_container_is_a_head_and_what_its_codec_makes()
    {
        var text = "hello world"u8.ToArray();
        // The number 16 is the encrypted length as a little-endian int: 11 bytes of text are
        // padded to two blocks of 8.
        Assert.Equal(
            Container("EasyDes", [16, 0, 0, 0, .. Convert.FromHexString("f79e392293bf015d86efab65dedce20d")]), KXPackTool.EasyDes(text));
        Assert.Equal(text, KXPackTool.DeDeflateZip(Container("IonicZip", Convert.FromHexString("78dacb48cdc9c95728cf2fca4901001a0b045d"))));

        var zlib = KXPackTool.DeflateZip(text);
        // Only the first two bytes of the stream are compared, 78 DA for zlib and 1F 8B for gzip,
        // since compressors may differ in the rest.
        Assert.Equal(Container("IonicZip", 0x78, 0xDA), zlib[..48]);
        Assert.Equal(Container("SharpZipLib", 0x1F, 0x8B), KXPackTool.LibGZip(text)[..51]);
        Assert.Equal(Container("SysZip", 0x1F, 0x8B), KXPackTool.SysZip(text)[..46]);
    }

    [Theory]
    [InlineData(0, 8)]
    [InlineData(8191, 8192)]
    [InlineData(8192, 8200)]
    [InlineData(8193, 8200)]
    public void Only_the_head_is_encrypted(int size, int encrypted)
    {
        var data = Data(size);
        var packed = KXPackTool.EasyDes(data);
        // The length lies at 45, after 37 bytes of magic, one for the name length and 7 for
        // "EasyDes". At most 8192 bytes are encrypted and padding always adds 1 to 8: 8191 gives
        // 8192, 8192 gives 8200, and 8193 also gives 8200 with its last byte left plain behind it.
        Assert.Equal(encrypted, BitConverter.ToInt32(packed, 45));
        Assert.Equal(data.Skip(8192), packed[(49 + encrypted)..]);

        var trickled = new MemoryStream();
        KXPackTool.EasyDes(new Trickle(data), trickled);
        Assert.Equal(packed, trickled.ToArray());
    }

    [Fact]
    public void Every_codec_gives_back_what_it_packed()
    {
        (Func<byte[], byte[]> Pack, Func<byte[], byte[]> Unpack)[] codecs =
        [
            (KXPackTool.EasyDes, KXPackTool.DeEasyDes),
            (KXPackTool.DeflateZip, KXPackTool.DeDeflateZip),
            (KXPackTool.LibGZip, KXPackTool.DeLibGZip),
            (KXPackTool.SysZip, KXPackTool.DeSysZip),
            (KXPackToolEx.DeflateZip_EasyDes, KXPackToolEx.DeEasyDes_DeDeflateZip),
            (KXPackToolEx.DeflateZip_EasyDes, data => KXPackToolEx.AutoDeFile(data)!),
            (KXPackToolEx.DeflateZip_EasyDes, data => new DeKXIconzipStream(new DeEasyDesStream(new Trickle(data))).ReadToEnd()),
            (KXPackToolRaw.LZ4RAW, KXPackToolRaw.DeLZ4RAW),
            (KXPackToolRaw.LibGZipRAW, data => KXPackToolRaw.DeSysZipRAW([0, .. data, 0], 1, data.Length)),
            (KXPackToolRaw.LibGZipRAWOldClinent, data => KXPackToolRaw.DeSysZipRAW(data, 4, data.Length - 4)),
        ];
        // The sizes lie on both sides of the 8192 bytes that EasyDes encrypts, with an empty and a
        // very small input and one that is far larger.
        foreach (var (pack, unpack) in codecs)
            foreach (var size in new[] { 0, 1, 8191, 8192, 8193, 300_000 })
                Assert.Equal(Data(size), unpack(pack(Data(size))));
        KXPackToolEx.DeflateZip_EasyDesSelfTest();
    }

    [Fact]
    public void Pooled_packets_are_compressed_in_place()
    {
        var data = Data(5000);
        var packet = BufferFromPool.Rent("test", 10);
        packet.Append([9, .. data]);
        // The extra 9 is skipped, so the packet's data does not start at the front of its array
        // and the codec must respect that.
        packet.Forward(1);
        KXPackToolRaw.SysZipRAWOldClientAndDispose(ref packet);
        // The form for old clients puts four bytes before the gzip data, which is why reading it
        // starts at 4.
        Assert.Equal([0x1F, 0x8B, 8, 0, 0x1F, 0x8B], packet.ToArray[..6]);

        var inflated = KXPackToolRaw.DeSysZipRAWAndReturnThis(ref packet, 4);
        Assert.Equal("test", inflated.Owner);
        Assert.Null(packet.Data);
        KXPackToolRaw.SysZipRAWAndDispose(ref inflated);
        Assert.True(inflated.Size < data.Length);

        // Reading from the wrong place must leave the packet with its owner, as the next line
        // reads the same one correctly.
        Assert.Throws<InvalidDataException>(() => KXPackToolRaw.DeSysZipRAWAndReturnThis(ref inflated, 1));
        Assert.Equal(data, KXPackToolRaw.DeSysZipRAWAndReturnThis(ref inflated, 0).ToArrayAndDispose());
    }

    [Fact]
    public void A_header_tells_the_codec_or_what_is_wrong()
    {
        const string damaged = "文件损坏或者程序编写错误，无法识别文件头。";
        Assert.Equal(KXFileFormat.KXLZMA, KXPackTool.TryReadFileFormat(Container("LZMA")));
        Assert.Equal(KXFileFormat.LEGENCY, KXPackTool.TryReadFileFormat("short"u8.ToArray()));

        var unknown = new MemoryStream(Container("XYZ"));
        Assert.Equal(damaged, Assert.Throws<Exception>(() => KXPackTool.TryReadFileFormat(unknown)).Message);
        Assert.Equal(0, unknown.Position);
        // The name is said to have 255 bytes and only one follows, which counts as damage. Below,
        // the data ends before the length byte, and that is an EndOfStreamException instead.
        Assert.Equal(damaged, Assert.Throws<Exception>(() => KXPackTool.TryReadFileFormat([.. Encoding.ASCII.GetBytes(Magic), 255, 255])).Message);
        Assert.Throws<EndOfStreamException>(() => KXPackTool.TryReadFileFormat(Encoding.ASCII.GetBytes(Magic)));

        var legacy = new MemoryStream(new byte[50]);
        Assert.Equal("文件格式错误：是LEGENCY格式", Assert.Throws<Exception>(() => KXPackTool.ReadFileFormatNonLegency(legacy)).Message);
        Assert.Equal("程序编写错误：传统版本的文件必须允许rollBack",
            Assert.Throws<Exception>(() => KXPackTool.TryReadFileFormat(legacy, allowRollBack: false)).Message);
    }

    [Fact]
    public void Readers_refuse_other_containers()
    {
        var encrypted = KXPackTool.EasyDes([1]);
        var zlib = KXPackTool.DeflateZip([1]);
        Assert.Equal("程序编写错误：该文件不是IONICZIP文件。", Assert.Throws<Exception>(() => KXPackTool.DeDeflateZip(encrypted)).Message);
        Assert.Equal("程序编写错误：该文件不是EasyDes文件。", Assert.Throws<Exception>(() => KXPackTool.DeEasyDes([1, 2])).Message);
        Assert.Equal("文件不是EASYDES格式: [DEFLATEZIP]", Assert.Throws<Exception>(() => new DeEasyDesStream(new MemoryStream(zlib))).Message);
        Assert.Equal("文件不是 KXIconzip 格式", Assert.Throws<Exception>(() => new DeKXIconzipStream(new MemoryStream(encrypted))).Message);

        // AutoDeFile answers null, without throwing, for whatever is not EasyDes around IonicZip:
        // no head, no encryption, or another codec inside.
        Assert.Null(KXPackToolEx.AutoDeFile([1, 2, 3]));
        Assert.Null(KXPackToolEx.AutoDeFile(zlib));
        Assert.Null(KXPackToolEx.AutoDeFile(KXPackTool.EasyDes(Container("LZMA"))));
        Assert.Null(KXPackToolEx.AutoDeFile(KXPackTool.EasyDes(KXPackTool.SysZip([1]))));
    }

    [Fact]
    public void What_was_cut_off_is_never_taken_for_whole()
    {
        var packed = KXPackToolEx.DeflateZip_EasyDes(Data(20_000));
        // Cuts start at 40, behind the magic, since data without it would be taken for a foreign
        // file and give null. They go by single bytes through the head and near the end, and by
        // 397 between.
        for (var length = 40; length < packed.Length; length += length < 60 || length > packed.Length - 10 ? 1 : 397)
            Assert.ThrowsAny<Exception>(() => KXPackToolEx.AutoDeFile(packed[..length]));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void A_damaged_length_takes_no_memory(int length)
    {
        // The length must be checked before an array is made from it: int.MaxValue would ask for 2
        // GB. Counting for this thread only keeps parallel tests out of the sum.
        var before = GC.GetAllocatedBytesForCurrentThread();
        var damaged = Container("EasyDes", [.. BitConverter.GetBytes(length), .. new byte[16]]);
        Assert.Equal("无法解密数据，数据头不对", Assert.Throws<Exception>(() => KXPackTool.DeEasyDes(damaged)).Message);
        Assert.Equal("LZ4数据损坏", Assert.Throws<Exception>(() => KXPackToolRaw.DeLZ4RAW([.. BitConverter.GetBytes(length), 0])).Message);
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 1_000_000);
    }

    [Fact]
    public void A_file_keeps_its_content_until_the_new_one_is_whole()
    {
        var folder = Directory.CreateTempSubdirectory("formats-tests").FullName;
        var (source, packed, plain) = (Path.Combine(folder, "a"), Path.Combine(folder, "b"), Path.Combine(folder, "c"));
        File.WriteAllBytes(source, Data(9000));
        File.SetLastWriteTimeUtc(source, new DateTime(2024, 3, 15, 0, 0, 0, DateTimeKind.Utc));
        KXPackToolEx.DeflateZip_EasyDesSameLWT(source, packed);
        KXPackToolEx.DeEasyDes_DeDeflateZip(packed, plain);
        Assert.Equal(Data(9000), File.ReadAllBytes(plain));
        Assert.Equal(File.GetLastWriteTimeUtc(source), File.GetLastWriteTimeUtc(packed));

        // The source now holds the packed file without its last byte. Neither this damage nor the
        // missing source below may touch the plain file written before.
        File.WriteAllBytes(source, File.ReadAllBytes(packed)[..^1]);
        Assert.ThrowsAny<Exception>(() => KXPackToolEx.DeEasyDes_DeDeflateZip(source, plain));
        Assert.Throws<FileNotFoundException>(() => KXPackTool.DeflateZip(source + "x", plain));
        Assert.Equal(Data(9000), File.ReadAllBytes(plain));
        // Three files are left, so the failed attempts have not left a temporary one behind.
        Assert.Equal(3, Directory.GetFiles(folder).Length);
        Directory.Delete(folder, recursive: true);
    }
}

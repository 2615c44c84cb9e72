/*
 * Checks file formats by writing or packing data, reading it back and comparing: CSV rows, XML
 * lists and objects, AES-encrypted files and gzip messages. Each class works in its own temp
 * folder from InTempFolder. Besides the round trip, the tests feed in broken input and make
 * writers fail, to see which exception comes out and that a file already there keeps its content.
 */
using System.Security.Cryptography;
using System.Text;
using System.Xml.Serialization;
using MLib.Files;

namespace Base.Tests.Files;

public sealed class CsvTests : InTempFolder
{
    private static List<string[]> Read(string text, EmptyLineBehavior empty = EmptyLineBehavior.NoColumns)
    {
        using var reader = new CsvFileReader(new MemoryStream(Encoding.UTF8.GetBytes(text)), empty);
        var (rows, columns) = (new List<string[]>(), new List<string> { "old", "old", "old", "old", "old" });
        while (reader.ReadRow(columns))
            rows.Add([.. columns]);
        return rows;
    }

    [Theory]
    [InlineData("a,'x,y',z", "a|x,y|z")]
    [InlineData("a,'say ''hi''',b", "a|say 'hi'|b")]
    [InlineData("a,", "a|")]
    [InlineData("'ab'cd,e", "abcd|e")]
    [InlineData("a'b,c", "a'b|c")]
    [InlineData("'one\ntwo\n\n',x", "one\ntwo\n\n|x")]
    [InlineData("'never ends, really", "never ends, really")]
    [InlineData("'',''''", "|'")]
    public void Cells_can_hold_anything(string line, string cells)
    {
        // Line breaks within a quoted cell are brought back to "\n", so the expected text fits
        // whichever platform line break the reader puts there.
        Assert.Equal(cells.Replace("'", "\""), string.Join('|', Assert.Single(Read(line.Replace("'", "\"")))).Replace(Environment.NewLine, "\n"));
    }

    [Theory]
    [InlineData(EmptyLineBehavior.NoColumns, "1 0 1")]
    [InlineData(EmptyLineBehavior.EmptyColumn, "1 1 1")]
    [InlineData(EmptyLineBehavior.Ignore, "1 1")]
    [InlineData(EmptyLineBehavior.EndOfFile, "1")]
    public void Empty_lines_mean_what_the_reader_wants(EmptyLineBehavior empty, string cells)
    {
        Assert.Equal(cells, string.Join(' ', Read("a\n\nb\n", empty).Select(row => row.Length)));
    }

    [Fact]
    public void What_is_written_reads_back()
    {
        const string letters = "a,\"\n青 \t";
        var random = new Random(1);
        // A row of one empty cell is filtered out, because it can look just like an empty line and
        // so couldn't be told apart on reading.
        var rows = Enumerable.Range(0, 300).Select(_ => Enumerable.Range(0, random.Next(1, 5))
            .Select(_ => string.Concat(random.GetItems<char>(letters, random.Next(6)))).ToArray())
            .Where(row => row is not [""]).ToList();
        var file = Root.Sub("rows.csv");
        using (var writer = new CsvFileWriter(file))
            rows.ForEachG(row => writer.WriteRow(row));
        // The writer is disposed by now, so the file is complete; it must begin with the UTF-8
        // byte order mark.
        Assert.Equal([0xEF, 0xBB, 0xBF], file.ReadAllBytes()[..3]);

        using var reader = new CsvFileReader(file);
        var columns = new List<string>();
        foreach (var row in rows)
        {
            Assert.True(reader.ReadRow(columns));
            Assert.Equal(row, columns.Select(one => one.Replace(Environment.NewLine, "\n")));
        }
        Assert.False(reader.ReadRow(columns));
    }
}

public sealed class XmlTests : InTempFolder
{
    public class Pair
    {
        [XmlAttribute] public string? From { get; set; }
        public int Level { get; set; }
    }

    public sealed class Special : Pair
    {
        public string? More { get; set; }
    }

    [Fact]
    public void A_list_reads_back_from_its_file()
    {
        var file = Root.Sub("Index.xml");
        // The callback changes the serialized text before it is stored, so Level 3 is saved, and
        // later loaded, as 4.
        XMLUtils.WriteListToXML([new Pair { From = "青<岚>", Level = 3 }, new Pair()], file, xml => xml.Replace("3", "4"));
        // Carriage returns are dropped on both sides to compare on any platform. A null From
        // leaves out the attribute, while Level 0 is still written.
        Assert.Equal(
            $"{XMLUtils.XMLHeader.Replace("\r", "")}\n\t<Pair From=\"青&lt;岚&gt;\">\n\t<Level>4</Level>\n</Pair>\n\t<Pair>\n\t<Level>0</Level>\n</Pair>\n</root>\n",
            file.ReadAllText().Replace("\r", ""));
        Assert.Equal([("青<岚>", 4), (null, 0)], XMLUtils.LoadList<Pair>(file).Select(one => (one.From, one.Level)));

        // The callback throws in the middle of a write over the same file; the two items from
        // before must still load.
        Assert.Throws<TimeoutException>(() => XMLUtils.WriteListToXML([new Pair()], file, _ => throw new TimeoutException()));
        Assert.Equal(2, XMLUtils.LoadList<Pair>(file).Count);
    }

    [Fact]
    public void An_object_has_all_of_its_own_type()
    {
        // The type argument is Pair, yet the root element and More come from the runtime type
        // Special.
        var xml = XMLTool.SerializeXML<Pair>(new Special { More = "m" });
        Assert.Equal("<Special><Level>0</Level><More>m</More></Special>", xml);
        Assert.Equal("m", XMLTool.DeserializeXML<Special>(Write("one.xml", xml))!.More);
        Assert.Equal("xml 解析错误:<Pair", Assert.Throws<Exception>(() => XMLUtils.DeserializeXML<Pair>("<Pair")).Message);
    }
}

public sealed class AesTests : InTempFolder
{
    /// <summary>
    /// Read as hex digits in mixed case, the first text gives 32 bytes and the second 16, which are
    /// the sizes of an AES-256 key and of one AES block.
    /// </summary>
    private static readonly (string, string) keyIV = (string.Concat(Enumerable.Repeat("0aFF", 16)), string.Concat(Enumerable.Repeat("01", 16)));

    /// <summary>
    /// Padding adds 1 to 16 bytes: 0 becomes 16, 31 becomes 32, and 70,000, already a multiple of
    /// 16, becomes 70,016.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(31, 32)]
    [InlineData(70_000, 70_000 + 16 - 70_000 % 16)]
    public async Task A_file_can_be_locked_and_opened_again(int size, int locked)
    {
        var content = RandomNumberGenerator.GetBytes(size);
        var (open, secret) = (Root.Sub("open").WriteAllBytes(content), Root.Sub("secret"));
        MLibMin.AesEncryp(open, secret, keyIV, new byte[100]);
        Assert.Equal(locked, secret.FileSize());

        // The empty target is too small, so a new array of the encrypted length comes back, with
        // the content's length beside it: for 31 bytes, an array of 32. A large enough target is
        // used itself, as the next call shows.
        var (fresh, length) = MLibMin.AesDecryp(secret, [], keyIV, new byte[7]);
        Assert.Equal((locked, size), (fresh.Length, length));
        var buffer = new byte[1 << 20];
        var reused = await MLibMin.AesDecrypAsync(secret, buffer, keyIV, new byte[8192]);
        Assert.Same(buffer, reused.Data);
        Assert.Equal(content, buffer[..reused.Length]);

        // One byte less is no longer a whole number of 16-byte blocks, so decryption has to fail.
        secret.WriteAllBytes(secret.ReadAllBytes()[..^1]);
        await Assert.ThrowsAsync<CryptographicException>(() => MLibMin.AesDecrypAsync(secret, buffer, keyIV, new byte[9]));
    }

    [Fact]
    public void A_failure_leaves_the_old_file()
    {
        var secret = Write("secret", "old");
        Assert.Throws<FileNotFoundException>(() => MLibMin.AesEncryp(Root.Sub("none"), secret, keyIV, new byte[9]));
        // A key of 3 bytes is no AES key. Source and target are the same file here, which must
        // survive the failure as well.
        Assert.Throws<ArgumentException>(() => MLibMin.AesEncryp(secret, secret, new byte[3], new byte[16], new byte[9]));
        Assert.Equal("old", secret.ReadAllText());
        Assert.Throws<FormatException>(() => "xx".HexToByteArray());
        // Three digits don't make whole bytes, which gives a different exception than digits that
        // aren't hex.
        Assert.Throws<ArgumentOutOfRangeException>(() => "0aF".HexToByteArray());
    }

    [Fact]
    public void Messages_tell_whether_they_are_compressed()
    {
        foreach (var content in new[] { [], Encoding.UTF8.GetBytes(new string('岚', 50_000)) })
        {
            var packed = GzipUtils.EnCompress(content);
            Assert.True(GzipUtils.IsGZipData(packed, 0) && !GzipUtils.IsPlainData(packed, 0) && !GzipUtils.IsGZipData(packed, packed.Length - 3));
            // Bytes before and after the packed part prove that offset and length are respected.
            byte[] among = [1, 2, .. packed, 3];
            Assert.Equal(content, GzipUtils.DeCompress(among, 2, packed.Length));
        }
        // From offset 1 the bytes are 2F 8B, which miss the gzip mark 1F 8B by the first byte;
        // null counts as not gzip.
        Assert.True(GzipUtils.IsPlainData([0, 0x2F, 0x8B, 8, 0], 1) && !GzipUtils.IsGZipData(null, 1));
        Assert.Throws<InvalidDataException>(() => GzipUtils.DeCompress(new byte[9], 0, 9));
    }
}

/*
 * Checks how texts travel in each encoding that RunStatus can choose, as themselves or as an index
 * into a table of known texts. Each test sets up RunStatus first, then writes and reads through
 * the same model, since both directions depend on that state. The last test covers a collector
 * that shares equal texts while reading.
 */
namespace Serialization.Tests.Wire;

public class TextTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// With 300 entries the places above 255 need two bytes: 299 is 0x012B and travels as 2B 01.
    /// </summary>
    private static readonly List<string> table = [.. Enumerable.Range(0, 300).Select(one => $"词{one}")];

    public static TheoryData<string, Action<RunStatus>, string, string> Forms => new()
    {
        { "UTF8", one => one.UseDefaultEncoding(), "词5", "04E8AF8D35" },
        { "UTF16", one => one.UseUTF16(), "词5", "04CD8B3500" },
        { "RAW", one => one.TryUseRawStringEncoding(), "词5", "04CD8B3500" },
    };

    /// <summary>
    /// In UTF8 a leading 00 marks an index. In the two-byte forms an odd length does, as a text
    /// there has an even one: 299 becomes 2B 01 00, three bytes, and place 5 just 05. A text that
    /// isn't in the table, like the bare 词, is written out.
    /// </summary>
    public static TheoryData<string, Action<RunStatus>, string, string> Indexes => new()
    {
        { "UTF8", one => one.UseDefaultEncoding(), "词5", "020005" },
        { "UTF8", one => one.UseDefaultEncoding(), "词299", "03002B01" },
        { "UTF8", one => one.UseDefaultEncoding(), "词", "03E8AF8D" },
        { "UTF16", one => one.UseUTF16(), "词5", "0105" },
        { "UTF16", one => one.UseUTF16(), "词299", "032B0100" },
        { "RAW", one => one.TryUseRawStringEncoding(), "词299", "032B0100" },
        { "RAW", one => one.TryUseRawStringEncoding(), "词", "02CD8B" },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Take_the_form_of_the_model(string form, Action<RunStatus> use, string text, string bytes)
    {
        use(model.RunStatus);
        Assert.Equal(form, model.RunStatus.LastEC.ToString());
        Assert.Equal("0A" + bytes, model.Write(writer => Write(text, writer)));
        Assert.Equal(text, model.ReadField("0A" + bytes, reader => reader.ReadString()));

        // Longer than a buffer, and than one byte can tell.
        var longText = new string('长', 5000);
        // The text takes 15000 bytes in UTF-8 and 10000 in the other forms.
        Assert.Equal(longText, model.ReadField(model.Write(writer => Write(longText, writer)), reader => reader.ReadString()));
        Assert.Contains("[2个", model.RunStatus.StrDeSer.InfoEx);
    }

    [Theory]
    [MemberData(nameof(Indexes))]
    public void Travel_as_their_place_in_a_table(string form, Action<RunStatus> use, string text, string bytes)
    {
        use(model.RunStatus);
        Assert.Equal(form, model.RunStatus.LastEC.ToString());
        model.RunStatus.CurrentInternLib = new(table, deserOnly: false);
        Assert.Equal("0A" + bytes, model.Write(writer => Write(text, writer)));
        Assert.Equal(text, model.ReadField("0A" + bytes, reader => reader.ReadString()));
    }

    [Fact]
    public void Never_read_back_as_others()
    {
        model.RunStatus.CurrentInternLib = new(table, deserOnly: false);
        // In UTF-8 this text would be the bytes 00 05, the same that stand for place 5, so the
        // writer has to refuse it.
        Assert.ThrowsAny<Exception>(() => model.Write(writer => Write("\0\u0005", writer)));
        // 2C 01 is 300, one more than the last place.
        Assert.Contains("[300 VS 300]", Assert.ThrowsAny<Exception>(
            () => model.ReadField("0A03002C01", reader => reader.ReadString())).Message);
    }

    [Fact]
    public void Are_collected_on_request()
    {
        model.RunStatus.InternCollectorWhenDeser = new();
        var (first, second) = model.Read("0A02414212024142" + "1A00", reader =>
        {
            reader.ReadFieldHeader();
            var one = reader.ReadString();
            reader.ReadFieldHeader();
            var other = reader.ReadString();
            reader.ReadFieldHeader();
            Assert.Equal("", reader.ReadString());
            return (one, other);
        });
        Assert.Same(first, second);
        // Two texts of two characters would take 8 bytes; the one kept takes 4. The empty text
        // isn't counted.
        Assert.Contains("有串库: [2.00 = 2/1], 占用内存 [8B / 4B], 节省内存 [4B]", model.RunStatus.Info);
    }

    private static void Write(string text, ProtoWriter writer)
    {
        ProtoWriter.WriteFieldHeader(1, WireType.String, writer);
        ProtoWriter.WriteString(text, writer);
    }
}

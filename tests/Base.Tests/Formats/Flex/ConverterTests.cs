/*
 * Tests the converters that turn JSON, CSV and XML into FlexBuffers. An accepted text is
 * converted, and the buffer is read back and printed as JSON, so the reader and the printer take
 * part in these checks too. Refused JSON is compared by its message, which mostly tells the place
 * of the error.
 */
using MLib.FlexBuffers;

namespace Formats.Tests.Flex;

public sealed class ConverterTests
{
    private static string Shown(byte[] buffer) => FlxValue.FromBytes(buffer).ToJson();

    /// <summary>
    /// Keys come back sorted. At the root, reading stops after the first value, so 012 gives 0 and
    /// the rest is ignored.
    /// </summary>
    [Theory]
    [InlineData("""{"b" : 1, "a":2}""", """{"a":2,"b":1}""")]
    [InlineData(""" [ ] """, "[]")]
    [InlineData("{}", "{}")]
    [InlineData("012", "0")]
    [InlineData("[-15,1.5,1e3,2E-2,true,false,null]", "[-15,1.5,1000,0.02,true,false,null]")]
    [InlineData("""["\N\U0041\"\\\/\b\f\r\t","青"]""", """["\nA\"\\\/\u0008\u000c\r\t","青"]""")]
    [InlineData("1 and more", "1")]
    public void Json_becomes_a_buffer(string json, string shown) => Assert.Equal(shown, Shown(JsonToFlexBufferConverter.Convert(json)));

    [Theory]
    [InlineData("", "Incomplete message line: 0 column: 0")]
    [InlineData("  ", "Incomplete message line: 0 column: 2")]
    [InlineData("[1,]", "Unexpected character line: 0 column: 3")]
    [InlineData("[012]", "Unexpected character 1 at position line: 0 column: 2")]
    [InlineData("""{"a":1,}""", "Parser expected \" at position line: 0 column: 7")]
    [InlineData("[\r1,\r\nx]", "Unexpected character line: 2 column: 0")]
    [InlineData("[trup]", "Parser expected e at position line: 0 column: 4")]
    [InlineData("\"a\nb\"", "Unexpected character line: 0 column: 2")]
    [InlineData("\"\\u00g0\"", "Unexpected character line: 0 column: 5")]
    [InlineData("\"\\x\"", "Unexpected character line: 0 column: 2")]
    public void Wrong_json_is_refused_where_it_is(string json, string message) =>
        Assert.Equal(message, Assert.Throws<Exception>(() => JsonToFlexBufferConverter.Convert(json)).Message);

    [Fact]
    public void Json_may_not_be_nested_without_end()
    {
        // Deep nesting must end in an exception, because a stack overflow can't be caught and
        // would end the whole test run.
        Assert.Throws<Exception>(() => JsonToFlexBufferConverter.Convert(new string('[', 100_000)));
        Assert.Throws<OverflowException>(() => JsonToFlexBufferConverter.Convert("12345678901234567890"));
        Assert.Equal("source", Assert.Throws<ArgumentNullException>(() => JsonToFlexBufferConverter.Convert((string)null!)).ParamName);
    }

    /// <summary>
    /// Quotes protect commas and line breaks, and a doubled quote stands for one. A final line
    /// break adds no row, an empty line is a row with one empty text, and a lone \r stays in its
    /// field.
    /// </summary>
    [Theory]
    [InlineData("", "[]")]
    [InlineData("a,b\n", """[["a","b"]]""")]
    [InlineData("a\n\nb", """[["a"],[""],["b"]]""")]
    [InlineData("a,\"b,c\"\"\r\n\",d\r\ne\rf", "[[\"a\",\"b,c\\\"\\r\\n\",\"d\"],[\"e\\rf\"]]")]
    public void Csv_becomes_rows(string csv, string shown) => Assert.Equal(shown, Shown(CsvToFlexBufferConverter.Convert(csv, ',')));

    /// <summary>
    /// Text and CDATA become plain children in their order, the comment vanishes, and an element
    /// without content gets no children key.
    /// </summary>
    [Fact]
    public void Xml_becomes_maps() => Assert.Equal(
        """{"children":["t",{"tagName":"e"},"d"],"k":"v","tagName":"r"}""",
        Shown(XmlToFlexBufferConverter.Convert("<r k='v'>t<!-- c --><e/><![CDATA[d]]></r>")));
}

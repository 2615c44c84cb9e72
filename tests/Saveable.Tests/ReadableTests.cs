/*
 * Covers the lenient JSON reader and the writer that makes logs and dumps for people. The reader
 * takes missing or extra commas and cut ends; the writer drops quotes and can sort. What comes out
 * is for the eye and isn't meant to be loaded again.
 */
using System.Collections;
using KXFrameWork.Common.Inner;

namespace KXFrameWork.SPojo.Tests;

/// <summary>Texts that only people read.</summary>
public class ReadableTests
{
    /// <summary>
    /// Sorting reaches into lists, so [2,1] comes out as [1, 2]. An unknown escape like \x
    /// vanishes, and the two halves of a surrogate pair become one character.
    /// </summary>
    [Theory]
    [InlineData("""{"b":1,"a":"x y","c":[2,1]}""", "{a:x y, b:1, c:[1, 2]}")]
    [InlineData("""{"a":1 "b":[,true,,null,]},""", "{a:1, b:[True, null]}")]
    [InlineData("""["x",{"b":],-2.5e1""", "[x, null]")]
    [InlineData("""{"中":"\u4e2d\x\n\ud83d\ude00"}""", "{中:中\n😀}")]
    [InlineData("[[1,2", "null")]
    public void Json_may_be_written_in_many_ways(string json, string expected) =>
        Assert.Equal(expected.Replace("True", "true"), QuillJSONG.jsonEncode(QuillJSONG.jsonDecode(json), sort: true));

    [Fact]
    public void What_is_no_value_is_an_error()
    {
        Assert.Null(QuillJSONG.jsonDecode("   :1"));
        Assert.False(QuillJSONG.lastDecodeSuccessful());
        Assert.Equal("   :1", QuillJSONG.getLastErrorSnippet());
        Assert.Null("[1]".hashtableFromJsonG());
        Assert.Equal([1.0], "[1]".arrayListFromJsonG()!);
        // A Version is none of the types that the writer knows, so the whole result is null.
        Assert.Null(QuillJSONG.jsonEncode(new Hashtable { ["a"] = new Version(1, 2) }, sort: true));
    }

    [Fact]
    public void A_log_leaves_the_data_as_it_is()
    {
        var list = new List<int> { 3, 1, 2 };
        Assert.Equal("[1, 2, 3]", list.toJsonG());
        // The text is sorted, the caller's list is not.
        Assert.Equal([3, 1, 2], list);
    }

    [Fact]
    public void Long_texts_get_lines()
    {
        var data = new Hashtable { ["Sect:1"] = new Hashtable { ["Name"] = new string('青', 150), ["Text"] = "{0}" }, ["Sect:2"] = new Hashtable() };
        var lines = data.toJsonG(sort: true)!.DecodeFromQuillJsonOutput(includeOrg: false).Split("\r\n");
        Assert.True(lines.Length > 2);
        // Braces in the data must survive the layout and not be taken for a format item. A line
        // break inside a text becomes a space.
        Assert.Contains(lines, static one => one.Contains("Text:{0}"));
        Assert.Equal("{a:1 b}", "{\"a\":\"1\nb\"}".DecodeFromQuillJsonOutput(includeOrg: true));
        // Nothing that can be read.
        Assert.Equal("\\u12", "\\u12".Unquote());
    }

    [Fact]
    public void A_tree_of_objects_shows_what_changed_and_ends()
    {
        var sect = Domains.Filled();
        // From here on the star marks what has changed. Name was set earlier and gets none.
        sect.ClearSubmit();
        sect.Master!.Teacher = sect.Disciples[0];
        var tree = sect.Dump();
        Assert.Contains("\t★Teacher - " + sect.Disciples[0].SaveNameG, tree);
        Assert.Contains("\n\tScores: [ 9223372036854775807, -1 ]", tree);
        Assert.DoesNotContain("★Name", tree);
    }
}

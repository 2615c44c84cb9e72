/*
 * Checks cutting a text at a separator: the parts beside its first or last occurrence, and the
 * splits into fields, numbers, ranges or single tokens. Where several methods do the same job, one
 * set of expected values is run through them together, so they must agree on missing separators,
 * empty fields and limits. Pooled results are turned into a list or an array and disposed in the
 * same call.
 */
namespace Base.Tests.Text;

public sealed class StringPartTests
{
    /// <summary>
    /// Without the separator both sides are the whole text, and null stays null. Only a separator
    /// at the very edge gives an empty part.
    /// </summary>
    [Theory]
    [InlineData("a::b::c", "a", "b::c", "a::b", "c")]
    [InlineData("::", "", "", "", "")]
    [InlineData("abc", "abc", "abc", "abc", "abc")]
    [InlineData(null, null, null, null, null)]
    public void Parts_lie_beside_the_first_and_the_last(string? text, string? left, string? right, string? lastLeft, string? lastRight)
    {
        Assert.Equal((left, right), (text.LeftPart("::"), text.RightPartG("::")));
        Assert.Equal((lastLeft, lastRight), (text.LastLeftPartG("::"), text.LastRightPart("::")));
        // The same rows serve the overloads taking a character. The left and the last right part
        // hold no separator; the other two may, so "b::c" is expected as "b.c".
        var dotted = text?.Replace("::", ".");
        Assert.Equal(left, dotted.LeftPartG('.'));
        Assert.Equal(lastRight, dotted.LastRightPartG('.'));
        Assert.Equal(lastLeft?.Replace("::", "."), dotted.LastLeftPart('.'));
        Assert.Equal(right?.Replace("::", "."), dotted.RightPart('.'));
    }

    [Fact]
    public void Without_the_needle_there_can_be_nothing()
    {
        Assert.Equal((null, null, null), ("a".LeftPartIfHasG("."), "a".LastLeftPartIfHasG("."), "a".LastRightPartIfHasG(".")));
        Assert.Equal(("", "a.b"), ("a".LastLeftPartOrEmpty('.'), "a.b.c".LastLeftPartOrEmpty('.')));
        Assert.Equal(["a.b", "c"], "a.b.c".SplitOnLast('.'));
        Assert.Equal(["a", "b::c"], "a::b::c".SplitOnFirst("::"));
        Assert.Equal(["a"], "a".SplitOnFirst('.'));
        // Null yields the shared empty array itself, not a new one.
        Assert.Same(TypeConstantsG.EmptyStringArray, ((string?)null).SplitOnLast("."));
    }

    [Fact]
    public void Pieces_are_cut_off()
    {
        // The number is the length to keep from the end, whereas in TrimEndG it is the length to
        // drop.
        Assert.Equal(("bc", "abc"), ("abc".RightPart(2), "abc".RightPart(3)));
        Assert.Equal("a", "abc".TrimEndG(2));
        Assert.Equal("abab", "abxab".RemoveFirst("x"));
        Assert.Equal("xab", "abxab".RemoveFirst("ab"));
        Assert.Equal("https://u@host:81", "https://u@host:81/a?b".GetUrlRoot());
        Assert.Throws<UriFormatException>(() => "a/b".GetUrlRoot());
    }

    /// <summary>
    /// Fields past the maximum are lost, not left joined to the last one. A maximum of 1 still
    /// gives two fields, and "a,b," with 2 loses its empty end.
    /// </summary>
    [Theory]
    [InlineData("a,b,c,d", 3, "a|b|c")]
    [InlineData("a,b,c,d", 10, "a|b|c|d")]
    [InlineData("a,b,c", 1, "a|b")]
    [InlineData("a,b,", 9, "a|b|")]
    [InlineData("a,b,", 2, "a|b")]
    [InlineData("a", 2, "a")]
    [InlineData("", 2, "")]
    public void Fields_behind_the_maximum_are_dropped(string text, int most, string fields)
    {
        Assert.Equal(fields, text.SplitG(',', most).JoinG("|"));
        Assert.Equal(fields, text.SplitNoGC2List(',', most).JoinG("|"));
        Assert.Equal(fields, text.SplitGPL("StringPartTests", ',', most).ToListAndDispose().JoinG("|"));
        var read = new List<string>();
        foreach (var one in text.SplitGPLAsEnum("StringPartTests", ',', most))
            read.Add(one);
        Assert.Equal(fields, read.JoinG("|"));
    }

    [Fact]
    public void Fields_can_be_numbers_or_places()
    {
        Assert.Equal([1, 0, -3, 0], "1,, -3,".SplitToIntGPL(','));
        // The limit stops before "x", which would throw as in the loop below.
        Assert.Equal([1, 2], "1,2,x".SplitToIntGPL(',', 2));
        Assert.Empty("".SplitToIntGPL(','));
        foreach (var none in (string[])["x", "-"])
            Assert.Throws<FormatException>(() => none.SplitToIntGPL(','));
        // The range is half open: "a" lies at index 1 and ends before 2.
        Assert.Equal("[1, 2)", Assert.Single(",a,,".SplitEx(',', ignoreEmpty: true)).ToString());
        Assert.Equal(["", "a", "", ""], ",a,,".SplitEx(',', ignoreEmpty: false).Select(one => one.Take(",a,,")));
    }

    /// <summary>
    /// The second value ends the window exclusively. With 4 the last comma lies outside, so no
    /// empty token follows "b".
    /// </summary>
    [Theory]
    [InlineData("a,,b,", 5, "a||b|")]
    [InlineData("a,,b,", 4, "a||b")]
    [InlineData(",", 1, "|")]
    [InlineData("a", 1, "a")]
    public void Tokens_of_a_window_come_one_by_one(string text, int end, string tokens)
    {
        var start = 0;
        var read = new List<string>();
        // A length of zero is an empty token; a negative one means the end, and stays so on
        // further calls.
        while (text.GetNextToken(end, ',', ref start) is { Length: >= 0 } token)
            read.Add(token.ToNewStr(text));
        Assert.Equal(tokens, read.JoinG("|"));
        Assert.True(text.GetNextToken(end, ',', ref start).Length < 0);
    }

    [Fact]
    public void Ends_are_trimmed_before_the_split() =>
        Assert.Equal(["a ", " b"], " a , b ".TrimThenSplitNoGC("StringPartTests", [' '], ',').ToArrayAndDispose());
}

/*
 * Checks splitting text into ranges, where a field is a start and an end within the text rather
 * than a copied string. Cut sends one input through six results that store their ranges
 * differently and compares tokens and counts; the random test then sets that outcome against
 * string.Split. Further tests pin exact ranges, searching a list, the errors and reading without
 * allocation. A range means something only together with the text it was made from.
 */
using System.Globalization;
using System.Text;

namespace Base.Tests.Text;

public sealed class SplitRangeTests
{
    /// <summary>All ways of keeping the ranges give the same tokens.</summary>
    private static string[] Cut(int most, string text)
    {
        var inValue = StrSplitResult16.Create(most, text, ',');
        var inValueR = StrSplitResult16R.Create(most, text.AsSpan(), ',');
        var larger = StrSplitResult128.Create(most, text, ',');
        var largerR = StrSplitResult128.Create(most, text.AsSpan(), ',');
        // The length of this buffer is itself the limit on tokens, so no separate maximum is
        // passed.
        var onStack = StrSplitResult.Create(stackalloc KXRange[most], text, ',');
        var pooled = StrSplitPooled.Create(most, text, ',');
        var tokens = new string[inValue.Count];
        for (var i = 0; i < tokens.Length; i++)
        {
            tokens[i] = inValue[i].ToString();
            Assert.Equal(tokens[i], inValueR[i]);
            Assert.Equal(tokens[i], larger[i]);
            Assert.Equal(tokens[i], largerR[i]);
            Assert.Equal(tokens[i], onStack[i]);
            Assert.Equal(tokens[i], pooled[i]);
        }
        // The loop stops at inValue.Count, so a result holding extra tokens is noticed only
        // through these counts.
        int[] counts = [inValueR.Count, larger.Count, largerR.Count, onStack.Count, pooled.Count];
        Assert.All(counts, count => Assert.Equal(tokens.Length, count));
        pooled.Dispose();
        return tokens;
    }

    [Fact]
    public void Tokens_are_those_of_an_ordinary_split_as_far_as_there_is_room()
    {
        // The fixed seed repeats the same 2000 cases on every run, so a failure can be reproduced.
        var random = new Random(3);
        for (var i = 0; i < 2000; i++)
        {
            var text = string.Concat(Enumerable.Range(0, random.Next(20)).Select(_ => ",a谷"[random.Next(3)]));
            // The upper bound is exclusive, giving 1 to 16, which is what StrSplitResult16 can
            // hold; 0 and 17 throw.
            var most = random.Next(1, 17);
            Assert.Equal(text.Split(',').Take(most), Cut(most, text));
        }
    }

    [Fact]
    public void Only_the_ends_of_the_whole_text_are_trimmed()
    {
        Span<KXRange> ranges = stackalloc KXRange[4];
        // Indexes 0, 1 and 7 are trimmed, yet the ranges still count from the untrimmed text: [2,
        // 4) is "a " and [5, 7) is " b".
        var text = "  a , b ";
        var found = text.TrimThenSplitG([' '], ',', ranges);
        Assert.Equal([new(2, 4), new(5, 7)], found.ToArray());
        Assert.Equal(("a ", " b"), (found[0].ToNewStr(text), found[1].ToNewStr(text)));
        Assert.Equal([new KXRange(0, 0)], "   ".TrimThenSplitG([' '], ',', ranges).ToArray());
        // Empty fields come back as (0, 0), not at their real places 2 and 3, so their position
        // can't be told from the range.
        Assert.Equal([new(0, 1), default, default], "x,,".SplitG(',', ranges).ToArray());

        var slices = new KXStringSlice[2];
        Assert.Equal("b", "a,b,c".SplitG(',', ranges, slices)[1].ToNewStr());
    }

    /// <summary>
    /// Blanks go from the ends of the list only, so "a, b" holds " b" and not "b". An empty token
    /// needs an empty field, which a blank list has.
    /// </summary>
    [Theory]
    [InlineData("a,,b", "", true)]
    [InlineData("a,b", "a", true)]
    [InlineData("a,b", "b", true)]
    [InlineData(" a,b ", "b", true)]
    [InlineData("a, b", "b", false)]
    [InlineData("a,b", "a,", false)]
    [InlineData("a,b", "", false)]
    [InlineData("a,", "", true)]
    [InlineData("  ", "", true)]
    public void A_list_is_searched_in_place(string list, string token, bool there) =>
        Assert.Equal(there, CharSpanSplitCore.ContainsAsSub(list, [' '], ',', token));

    [Fact]
    public void Wrong_sizes_and_indexes_are_errors()
    {
        void Fails(string message, Action call) => Assert.Equal(message, Assert.Throws<AppCodeBugException>(call).Message);
        Fails("程序编写错误，StrSplitResultEx只能支持 16", () => StrSplitResult16.Create(17, "a", ','));
        Fails("程序编写错误，StrSplitResultEx只能支持 128", () => StrSplitResult128R.Create(129, "a", ','));
        Fails("程序编写错误，TrimThenSplitG的ret长度为0", () => StrSplitResult16.Create(0, "a", ','));
        Fails("程序编写错误，数组下标越界", () => _ = StrSplitResult16.Create(4, "a,b", ',')[2]);
        // A negative index raises another exception than an index past the count.
        Assert.Throws<IndexOutOfRangeException>(() => _ = StrSplitResult16.Create(4, "a,b", ',')[-1]);
        Assert.False(StrSplitResult16.Create(4, "a,b", ',').TryGetValue(2, out var none) || none.Length > 0);
        Assert.True(StrSplitResult16.Create(4, "a,b", ',').TryGetValue(1, out var b) && b is "b");
        Assert.Throws<Mini.KXNullReferenceException>(() => StrSplitResult16.Create(4, (string)null!, ','));
        // It isn't the same as an empty field.
        Assert.Throws<Mini.KXNullReferenceException>(() => ",b".IsSame(new(0, 0), null!));
        Assert.Equal(1, StrSplitResult16R.Create(4, (string)null!, ',').Count);
    }

    [Fact]
    public void A_line_of_numbers_is_read_without_allocating()
    {
        var line = "12.5,-3,1,234.5#x".Replace('#', ';');
        var sum = 0.0;
        Assert.Equal(0, Allocated.By(() =>
        {
            // The semicolon parts the line in two; of the four comma fields in the first part
            // three are kept, and 12.5 + -3 gives 9.5.
            var parts = StrSplitResult16.Create(16, line, ';');
            var numbers = StrSplitResult16R.Create(3, parts[0], ',');
            sum = numbers[0].ToSingle(NumberStyles.Float) + numbers[1].ToInt32(NumberStyles.Integer);
            Assert.True(parts[1].ToStrInterned() == "x");
        }));
        Assert.Equal(9.5, sum);
    }

    [Fact]
    public void Equal_texts_share_a_string()
    {
        var first = "青岚#青岚谷".AsSpan(0, 2).ToStrInterned();
        // Characters 3 and 4 spell the same text as the first two. Same compares references, so
        // equal content in a new string would fail.
        Assert.Same(first, new KXRange(3, 5).ToStrInterned("青岚#青岚谷"));
        Assert.Same(first, new ReadOnlySpan<byte>("青岚"u8.ToArray()).ToStrInterned(Encoding.UTF8));
    }
}

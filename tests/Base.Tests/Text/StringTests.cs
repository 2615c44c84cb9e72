/*
 * Checks the general string helpers and, in further classes, the conversions, the cutting at
 * separators and the splitting into ranges. Tests mostly compare one call with a literal result;
 * the splitting tests also run one input through several methods that must agree. Edge cases such
 * as null, empty text, blanks and limits are where similar helpers differ, so their expected
 * values are worth reading before changing one. The encryption test changes an environment
 * variable of the whole process while it runs.
 */
using System.Globalization;
using System.Text;

namespace Base.Tests.Text;

public sealed class StringTests
{
    [Fact]
    public void Formats_are_filled_only_with_something()
    {
        // Without arguments the text isn't treated as a format, so braces stay as they are. One
        // argument, even an unused one, turns formatting on and "{{" becomes "{".
        Assert.Equal("{0}{{", "{0}{{".f([]));
        Assert.Equal("{", "{{".f("unused"));
        Assert.Null(((string?)null).Eat([]));
        // The suffix is a blank, an at sign and the current thread's id, so the expected value has
        // to be built at run time.
        Assert.Equal($"x1 @{Environment.CurrentManagedThreadId}", "x{0}".fT(1));
        Assert.Equal("a@1", "a@1".fT().Split(' ')[0]);
        // The time changes with each run, so its shape is matched instead of its value. The "{0}"
        // behind it stays, as no argument is given.
        Assert.Matches(@"^\d\d:\d\d:\d\d\.\d\d\d : \{0\}$", "{0}".EatWithNow());
        Assert.Equal("<0005>", 5.t("<{0:0000}>"));
    }

    [Fact]
    public void Json_is_laid_out()
    {
        var nl = Environment.NewLine;
        // Each level indents by four blanks, commas and opening brackets end a line, and a colon
        // is followed by a blank.
        Assert.Equal($"{{{nl}    \"k\": [{nl}        1,{nl}        2{nl}    ]{nl}}}", """{"k":[1,2]}""".IndentJsonG());
        // Brackets, commas and colons within quotes are left alone. The escaped quote in the first
        // text must not end the string, or the brace after it would be moved.
        foreach (var text in new[] { """ "a,b:[{\"}" """, """ "c\\" """, "", "no json" })
            Assert.Equal(text, text.IndentJsonG());
        // Here the backslash before the quote is itself escaped, so the quote does close the
        // string, and the colon and brace behind it are laid out. The brace closes nothing, and
        // the depth must not lead to a negative indent.
        Assert.Equal($"\"\\\\\": {nl}}}", "\"\\\\\":}".IndentJsonG());
    }

    [Fact]
    public void Lists_are_joined()
    {
        Assert.Equal("", ((List<string>?)null).JoinC(","));
        // A null item leaves an empty place between its separators instead of being skipped.
        Assert.Equal("a,,b", new List<string?> { "a", null, "b" }.JoinC(","));
        // The numbers select the items at indexes 1 and 2.
        Assert.Equal("2-3", new[] { 1, 2, 3, 4 }.JoinC(1, 2, "-"));
        Assert.Equal("a\r\nb", new[] { "a", "b" }.JoinByCRLF());
    }

    [Fact]
    public void Texts_are_cleaned()
    {
        // Only an ASCII capital is lowered here; "Ä" stays.
        Assert.Equal(("abc", "Äb", "a"), ("Abc".LowerBeginLetter(), "Äb".LowerBeginLetter(), "A".LowerBeginLetter()));
        Assert.Equal("at X ()", "at X () [0x00000] in <00000000000000000000000000000000>:0".Remove0000InStackTrace());
        // A line of blanks and tabs counts as empty, while the line break at the end of the text
        // is kept.
        Assert.Equal("a\nb\n", "a\n  \t\n\n\nb\n".RemoveEmptyLine());
        // The slash and the zero character are invalid in file names on Windows and Unix alike, so
        // the result doesn't depend on the platform.
        Assert.Equal("ab", "a/b\0".RemoveForFileName());
        Assert.Equal(" ", " ".RemoveForFileName());
        Assert.Equal("abc", " a\tb\u3000c\n".RemoveAllEmpty());
        // Marks are taken from both ends, even when repeated, but the one between the letters
        // remains.
        Assert.Equal("a\uFEFFb", "\uFEFFa\uFEFFb\uFEFF\uFEFF".TrimUnicodeBOM());
        Assert.Equal("b-a", "a-b".ReplaceByRegEx("(a)-(b)", "$2-$1"));
    }

    [Fact]
    public void Null_has_nothing()
    {
        const string? none = null;
        // One true answer would make the whole condition true, so each of these must be false for
        // null, even the test for an empty beginning.
        Assert.False(none.Visible() || none.NotEmpty() || none.ContainsUnicode() || none.IsDigitalG() || none.StartsWithG(""));
        Assert.True(none.InVisible() && none.NullOrEmpty() && none.IsDigitalG(nullAsZero: true) && none.EqualsIgnoreCase(null));
        Assert.Equal((0, "\"\""), (none.SafeLength(), none.AddDoubleQuoteIf()));
        // Null sorts before the empty text. "B" (66) comes before "a" (97) because code units are
        // compared; most cultures would order them the other way.
        Assert.True(none.CompareOrdinalG("") < 0 && "B".CompareOrdinalG("a") < 0);
    }

    /// <summary>
    /// The blanks behind the found character go with it, so "x;  " becomes "x". Without a match the
    /// text comes back untouched, its blanks included.
    /// </summary>
    [Theory]
    [InlineData("x;  ", true, "x")]
    [InlineData("x;", true, "x")]
    [InlineData("x;y ", false, "x;y ")]
    [InlineData("  ", false, "  ")]
    [InlineData(null, false, null)]
    public void A_last_character_is_found_behind_white_space(string? text, bool ends, string? rest)
    {
        Assert.Equal(ends, text.EndsWithIgnoreEmpty(';'));
        Assert.Equal(ends, text.EndsWithIgnoreEmptyAndRemove(';', out var newText));
        Assert.Equal(rest, newText);
    }

    /// <summary>
    /// The rows cover length (2 and 21 characters fail), two marks in a row and a mark in front,
    /// while one at the end is allowed. The line break has its own row because "$" in a .NET
    /// pattern also matches before a final one.
    /// </summary>
    [Theory]
    [InlineData("ab", false)]
    [InlineData("ab1", true)]
    [InlineData("a.b-c_", true)]
    [InlineData("a..b", false)]
    [InlineData("_abc", false)]
    [InlineData("abc\n", false)]
    [InlineData("a12345678901234567890", false)]
    public void User_names_are_checked(string name, bool valid) => Assert.Equal(valid, name.IsValidUserName());

    [Fact]
    public void Small_questions_are_answered()
    {
        // Quotes are added unless the text both begins and ends with one. A lone quote does both
        // and stays, while a quote only at the end gets a full pair around it.
        Assert.Equal(("\"x\"", "\"", "\"x\"\""), ("\"x\"".AddDoubleQuoteIf(), "\"".AddDoubleQuoteIf(), "x\"".AddDoubleQuoteIf()));
        // "é" doesn't count, although it lies outside ASCII.
        Assert.True("aé".ContainsUnicode() is false && "谷".ContainsUnicode());
        // The empty text passes as digits, unlike null, which needs nullAsZero.
        Assert.True("".IsDigitalG() && "12".IsDigitalG() && !"1.2".IsDigitalG() && "ab".IsAllEngSmallLetters() && !"aB".IsAllEngSmallLetters());
        // The result says whether something was removed: both hyphens go here, whereas RemoveLastG
        // below takes the last dot alone.
        Assert.True("a--b".RemoveChar("-", out var ab) && ab == "ab" && !"ab".RemoveChar("-", out _));
        Assert.True("a.b.c".RemoveLastG('.', out var abc) && abc == "a.bc" && !"abc".RemoveLastG('.', out _));
    }

    [Fact]
    public void A_common_beginning_is_found()
    {
        var (common, rests) = StrUtils.FindCommon("abc", "abd", "abcd");
        Assert.Equal(("ab", "c,d,cd"), (common, rests.JoinByCommaC()));
        // A single text has nothing to share a beginning with, so it is returned whole as the
        // rest.
        Assert.Equal(("", "abc"), (StrUtils.FindCommon("abc").Common, StrUtils.FindCommon("abc").Rests[0]));
        // The third argument caps the length, although all three characters agree.
        Assert.Equal(2, StrUtils.FindCommonLen("abc", "abc", 2));
        // Both strings are built at run time as separate objects, so the references can match only
        // through InterG.
        Assert.Same(new string("in谷".ToCharArray()).InterG(), new string("in谷".ToCharArray()).InterG());
    }
}

/// <summary>
/// Conversions and edits of single strings, with the value expected when the input is empty,
/// malformed or out of range.
/// </summary>
public sealed class StringExtensionTests
{
    [Fact]
    public void Numbers_have_a_fallback()
    {
        // The plain conversions hide a failure behind 0, so a caller can't tell it from a real
        // zero; SafeToInt32 lets the caller choose the value. A blank in front is accepted.
        Assert.Equal((0, 5, 7, (short)0, 0u), ("12x".ToInt32(), "12x".SafeToInt32(5), " 7".SafeToInt32(5), "40000".ToInt16(), "-1".ToUInt32()));
        Assert.Equal((3_000_000_000, 1234.5m), ("3000000000".ToInt64(), "1,234.5".ToDecimal()));
        Assert.True("1,000".IsInteger() && "1.00".IsInteger() && !"1.5".IsInteger() && "1e3".IsNumeric() && !"".IsNumeric());
        Assert.True("2026-01-02".IsDateTime("yyyy-MM-dd") && !"2026-1-2".IsDateTime("yyyy-MM-dd"));
        // The comma at the end would leave an empty field, which couldn't be a number; the option
        // removes it first.
        Assert.Equal([1, 2], "1;2,".SplitTo<int>(StringSplitOptions.RemoveEmptyEntries, ';', ','));
        // One bad field raises an error here instead of becoming 0 as in ToInt32.
        Assert.Throws<FormatException>(() => "1;x".SplitTo<int>(';').ToList());
    }

    [Fact]
    public void Words_can_be_true()
    {
        // Case and outer blanks are ignored, but digits are not: "1" is refused below.
        Assert.True(" YES ".ToBoolean() && !"f".ToBoolean());
        Assert.Equal("Invalid boolean", Assert.Throws<ArgumentException>(() => "1".ToBoolean()).Message);
        Assert.Equal("value", Assert.Throws<ArgumentException>(() => " ".ToBoolean()).Message);
    }

    [Fact]
    public void Lengths_are_kept()
    {
        // A text exactly as long as the limit gets no dots, and a limit of 0 gives an empty text
        // without them.
        Assert.Equal(("abc...", "", "abc", "abc"), ("abcdef".Truncate(3), "abc".Truncate(0), "abc".Truncate(3), "abcd".TruncateG(3)));
        Assert.Equal(("ab", "bc"), ("abc".Left(2), "abc".Right(2)));
        // Asking for more characters than there are is an error, not cut down to the length.
        Assert.Throws<ArgumentOutOfRangeException>("length", () => "abc".Left(4));
        // Empty text is reported as a null argument, even though zero characters are asked for.
        Assert.Throws<ArgumentNullException>("val", () => "".Right(0));
        Assert.True("ab".IsLength(2, 4) && !"a".IsLength(2, 4) && !"abcde".IsLength(2, 4) && !((string?)null).IsMaxLength(9));
        Assert.Equal(("a", "", null, "d"), (" a ".GetEmptyStringIfNull(), ((string?)null).GetEmptyStringIfNull(), "  ".GetNullIfEmptyString(), " ".GetDefaultIfEmpty("d")));
        // An element can take two chars: "e" with its combining accent, or a surrogate pair. Five
        // chars make three elements.
        Assert.Equal(["e\u0301", "𠮷", "x"], "e\u0301𠮷x".ToTextElements());
    }

    [Fact]
    public void Ends_are_added_and_removed()
    {
        Assert.Equal(("def", "ABCdef"), ("ABCdef".RemovePrefix("abc"), "ABCdef".RemovePrefix("abc", ignoreCase: false)));
        Assert.Equal(("file", null), ("file.TXT".RemoveSuffix(".txt"), "abc".RemoveSuffix("x")));
        // Empty text stays empty, so it doesn't turn into a lone slash.
        Assert.Equal(("a/", "a/", ""), ("a".AppendSuffixIfMissing("/"), "a/".AppendSuffixIfMissing("/"), "".AppendSuffixIfMissing("/")));
        Assert.Equal(("/a", "/a"), ("a".AppendPrefixIfMissing("/"), "/a".AppendPrefixIfMissing("/")));
        // The IgnoreCase methods and the DoesNot methods differ in case: "ab" begins "ABc" for the
        // first and not for the second.
        Assert.True("ABc".StartsWithIgnoreCase("ab") && "ABc".EndsWithIgnoreCase("bC") && "ABc".DoesNotStartWith("ab") && !"ABc".DoesNotEndWith("c"));
        Assert.StartsWith("prefix parameter is null", Assert.Throws<ArgumentNullException>(() => "a".StartsWithIgnoreCase(null!)).Message);
    }

    [Fact]
    public void Texts_are_edited()
    {
        // Capitalize also lowers the rest of the word, and Replace with one character removes its
        // occurrences.
        Assert.Equal(("Hello", "cba", "ac"), ("hELLO".Capitalize(), "abc".Reverse(), StringExtensions.Replace("abcb", 'b')));
        Assert.Equal(("a/b/", "a\\b\\", "a\\b/"), ("a\\b/".ReverseSlash(1), "a\\b/".ReverseSlash(0), "a\\b/".ReverseSlash(2)));
        Assert.Equal("ab", "\r\na.b\n".ReplaceLineFeeds());
        // Null becomes a quoted empty field. Other text is trimmed, put in quotes, and a quote
        // inside it is doubled.
        Assert.Equal(("\"\"", "\"a\"\"b\""), (((string?)null).ParseStringToCsv(), " a\"b ".ParseStringToCsv()));
        // The ampersand isn't escaped, so text that already holds entities isn't escaped twice.
        Assert.Equal("&lt;b&gt;&", "<b>&".HtmlEncodeLiteG());
        // Upper and lower case count as the same letter.
        Assert.Equal(2, "aAb".CountOccurrences("a"));
    }

    /// <summary>
    /// A scheme and a port around the address are accepted, but a part above 255 or a letter behind
    /// it isn't.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.1", true)]
    [InlineData("http://10.0.0.1:8080", true)]
    [InlineData("256.1.1.1", false)]
    [InlineData("1.2.3.4x", false)]
    public void Addresses_are_recognised(string text, bool valid) => Assert.Equal(valid, text.IsValidIPv4());

    [Fact]
    public void Kinds_of_texts_are_recognised()
    {
        Assert.True("a.b-c@mail.example.com".IsEmailAddress() && !"a@b".IsEmailAddress() && !"@example.com".IsEmailAddress());
        // Blanks pass as letters, so a text of nothing but blanks is alphabetic, while the empty
        // one is not.
        Assert.True("  ".IsAlpha() && "a 谷".IsAlpha() && !"ab1".IsAlpha() && "ab1".IsAlphaNumeric() && !"".IsAlpha());
    }

    [Fact]
    public void Parameters_of_addresses_come_back()
    {
        Assert.Equal(("+%5f%c3%a9", "+%5F%C3%A9", "a,b-c.d"), (" _é".UrlEncodeG(), " _é".UrlEncodeG(upperCase: true), "a,b-c.d".UrlEncodeG()));
        Assert.Equal("你 a", "%E4%BD%A0+a".UrlDecodeG());
        // Decoding empty text gives null, which callers have to expect.
        Assert.Null("".UrlDecodeG());
        foreach (var text in new[] { "青岚谷 & 江湖+%", "100%~*_" })
            Assert.Equal(text, text.UrlEncodeG().UrlDecodeG());
        Assert.Throws<ArgumentOutOfRangeException>(() => "a%2".UrlDecodeG());
        Assert.Throws<FormatException>(() => "%xy".UrlDecodeG());
    }

    [Fact]
    public void Hashes_are_those_of_two_byte_characters()
    {
        Assert.Equal("13e228567e8249fce53337f25d7970de3bd68ab2653424c7b8f9fd05e33caedf", "abc".CreateHashSha256());
        Assert.Throws<ArgumentException>(() => "".CreateHashSha512());
    }

    [Fact]
    public void This_device_reads_what_it_encrypted()
    {
        var home = Directory.CreateTempSubdirectory();
        // The setting holds for the whole process, so code running at the same time sees it too.
        // It has to be in place before the first Encrypt.
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", home.FullName);
        try
        {
            Assert.Equal("青岚谷", "青岚谷".Encrypt("one").Decrypt("one"));
            // Encrypting works, and it is decrypting with another word that must fail instead of
            // returning wrong text.
            Assert.ThrowsAny<System.Security.Cryptography.CryptographicException>(() => "青岚谷".Encrypt("one").Decrypt("two"));
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", null);
            // The directory may hold files by now, so it is deleted with its contents.
            home.Delete(recursive: true);
        }
    }
}

/// <summary>
/// Parts and fields of a text, with methods of the same purpose held to the same expected values.
/// </summary>
public sealed class StringPartTests
{
    [Theory]
    [InlineData("a::b::c", "a", "b::c", "a::b", "c")]
    [InlineData("::", "", "", "", "")]
    [InlineData("abc", "abc", "abc", "abc", "abc")]
    [InlineData(null, null, null, null, null)]
    public void Parts_lie_beside_the_first_and_the_last(string? text, string? left, string? right, string? lastLeft, string? lastRight)
    {
        Assert.Equal((left, right), (text.LeftPart("::"), text.RightPartG("::")));
        Assert.Equal((lastLeft, lastRight), (text.LastLeftPartG("::"), text.LastRightPart("::")));
        var dotted = text?.Replace("::", ".");
        // This part ends before the first separator and so holds none, which is why the expected
        // value is used unchanged; the last left part of "a::b::c" becomes "a.b".
        Assert.Equal(left, dotted.LeftPartG('.'));
        Assert.Equal(lastRight, dotted.LastRightPartG('.'));
        Assert.Equal(lastLeft?.Replace("::", "."), dotted.LastLeftPart('.'));
        Assert.Equal(right?.Replace("::", "."), dotted.RightPart('.'));
    }

    [Fact]
    public void Without_the_needle_there_can_be_nothing()
    {
        // The IfHas methods return null without a separator, so a missing one can be told from an
        // empty part. LastLeftPartOrEmpty gives "" instead.
        Assert.Equal((null, null, null), ("a".LeftPartIfHasG("."), "a".LastLeftPartIfHasG("."), "a".LastRightPartIfHasG(".")));
        Assert.Equal(("", "a.b"), ("a".LastLeftPartOrEmpty('.'), "a.b.c".LastLeftPartOrEmpty('.')));
        // One cut is made, at the last separator, so the first piece may still hold others.
        Assert.Equal(["a.b", "c"], "a.b.c".SplitOnLast('.'));
        Assert.Equal(["a", "b::c"], "a::b::c".SplitOnFirst("::"));
        Assert.Equal(["a"], "a".SplitOnFirst('.'));
        Assert.Same(TypeConstantsG.EmptyStringArray, ((string?)null).SplitOnLast("."));
    }

    [Fact]
    public void Pieces_are_cut_off()
    {
        Assert.Equal(("bc", "abc"), ("abc".RightPart(2), "abc".RightPart(3)));
        Assert.Equal("a", "abc".TrimEndG(2));
        Assert.Equal("abab", "abxab".RemoveFirst("x"));
        Assert.Equal("xab", "abxab".RemoveFirst("ab"));
        // User and port belong to the root, while path and query are dropped. A relative address
        // throws.
        Assert.Equal("https://u@host:81", "https://u@host:81/a?b".GetUrlRoot());
        Assert.Throws<UriFormatException>(() => "a/b".GetUrlRoot());
    }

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
        // This way hands out the fields one at a time, so they are gathered to compare them with
        // the lists.
        foreach (var one in text.SplitGPLAsEnum("StringPartTests", ',', most))
            read.Add(one);
        Assert.Equal(fields, read.JoinG("|"));
    }

    [Fact]
    public void Fields_can_be_numbers_or_places()
    {
        // An empty field counts as 0 and a blank before the sign is skipped. Empty text gives no
        // numbers at all, not a single 0.
        Assert.Equal([1, 0, -3, 0], "1,, -3,".SplitToIntGPL(','));
        Assert.Equal([1, 2], "1,2,x".SplitToIntGPL(',', 2));
        Assert.Empty("".SplitToIntGPL(','));
        foreach (var none in (string[])["x", "-"])
            Assert.Throws<FormatException>(() => none.SplitToIntGPL(','));
        Assert.Equal("[1, 2)", Assert.Single(",a,,".SplitEx(',', ignoreEmpty: true)).ToString());
        // A range holds no text, so Take is given the same string again.
        Assert.Equal(["", "a", "", ""], ",a,,".SplitEx(',', ignoreEmpty: false).Select(one => one.Take(",a,,")));
    }

    [Theory]
    [InlineData("a,,b,", 5, "a||b|")]
    [InlineData("a,,b,", 4, "a||b")]
    [InlineData(",", 1, "|")]
    [InlineData("a", 1, "a")]
    public void Tokens_of_a_window_come_one_by_one(string text, int end, string tokens)
    {
        var start = 0;
        var read = new List<string>();
        // The reference to start carries the position from call to call; it must begin at 0 and
        // not be changed between calls.
        while (text.GetNextToken(end, ',', ref start) is { Length: >= 0 } token)
            read.Add(token.ToNewStr(text));
        Assert.Equal(tokens, read.JoinG("|"));
        Assert.True(text.GetNextToken(end, ',', ref start).Length < 0);
    }

    [Fact]
    public void Ends_are_trimmed_before_the_split() =>
        Assert.Equal(["a ", " b"], " a , b ".TrimThenSplitNoGC("StringPartTests", [' '], ',').ToArrayAndDispose());
}

/// <summary>
/// Ranges kept in different containers, with their limits, errors and allocations.
/// </summary>
public sealed class SplitRangeTests
{
    /// <summary>All ways of keeping the ranges give the same tokens.</summary>
    private static string[] Cut(int most, string text)
    {
        var inValue = StrSplitResult16.Create(most, text, ',');
        var inValueR = StrSplitResult16R.Create(most, text.AsSpan(), ',');
        var larger = StrSplitResult128.Create(most, text, ',');
        var largerR = StrSplitResult128.Create(most, text.AsSpan(), ',');
        // The stack memory lives until Cut returns, which is why the tokens are copied into
        // strings for the caller.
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
        int[] counts = [inValueR.Count, larger.Count, largerR.Count, onStack.Count, pooled.Count];
        Assert.All(counts, count => Assert.Equal(tokens.Length, count));
        // The pooled ranges are given back after the last read of tokens and count.
        pooled.Dispose();
        return tokens;
    }

    [Fact]
    public void Tokens_are_those_of_an_ordinary_split_as_far_as_there_is_room()
    {
        var random = new Random(3);
        for (var i = 0; i < 2000; i++)
        {
            // Up to 19 characters drawn from three, one of them the comma, so empty fields, commas
            // at the ends and empty texts come up often.
            var text = string.Concat(Enumerable.Range(0, random.Next(20)).Select(_ => ",a谷"[random.Next(3)]));
            var most = random.Next(1, 17);
            Assert.Equal(text.Split(',').Take(most), Cut(most, text));
        }
    }

    [Fact]
    public void Only_the_ends_of_the_whole_text_are_trimmed()
    {
        Span<KXRange> ranges = stackalloc KXRange[4];
        var text = "  a , b ";
        var found = text.TrimThenSplitG([' '], ',', ranges);
        Assert.Equal([new(2, 4), new(5, 7)], found.ToArray());
        Assert.Equal(("a ", " b"), (found[0].ToNewStr(text), found[1].ToNewStr(text)));
        // A text of blanks still gives one empty field, not none.
        Assert.Equal([new KXRange(0, 0)], "   ".TrimThenSplitG([' '], ',', ranges).ToArray());
        Assert.Equal([new(0, 1), default, default], "x,,".SplitG(',', ranges).ToArray());

        // Two slices are enough for the field at index 1, though the text has three. A slice
        // carries its text, so ToNewStr needs no argument.
        var slices = new KXStringSlice[2];
        Assert.Equal("b", "a,b,c".SplitG(',', ranges, slices)[1].ToNewStr());
    }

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
        // Throws wants exactly this exception type, and the message is compared in full.
        void Fails(string message, Action call) => Assert.Equal(message, Assert.Throws<AppCodeBugException>(call).Message);
        Fails("程序编写错误，StrSplitResultEx只能支持 16", () => StrSplitResult16.Create(17, "a", ','));
        Fails("程序编写错误，StrSplitResultEx只能支持 128", () => StrSplitResult128R.Create(129, "a", ','));
        Fails("程序编写错误，TrimThenSplitG的ret长度为0", () => StrSplitResult16.Create(0, "a", ','));
        Fails("程序编写错误，数组下标越界", () => _ = StrSplitResult16.Create(4, "a,b", ',')[2]);
        Assert.Throws<IndexOutOfRangeException>(() => _ = StrSplitResult16.Create(4, "a,b", ',')[-1]);
        // TryGetValue reports an index past the count by returning false with an empty token,
        // where the indexer throws.
        Assert.False(StrSplitResult16.Create(4, "a,b", ',').TryGetValue(2, out var none) || none.Length > 0);
        Assert.True(StrSplitResult16.Create(4, "a,b", ',').TryGetValue(1, out var b) && b is "b");
        Assert.Throws<Mini.KXNullReferenceException>(() => StrSplitResult16.Create(4, (string)null!, ','));
        // It isn't the same as an empty field.
        Assert.Throws<Mini.KXNullReferenceException>(() => ",b".IsSame(new(0, 0), null!));
        // The R variant takes null as empty text, hence one empty token, while StrSplitResult16
        // throws.
        Assert.Equal(1, StrSplitResult16R.Create(4, (string)null!, ',').Count);
    }

    [Fact]
    public void A_line_of_numbers_is_read_without_allocating()
    {
        // The line is made before the measurement, so the string from Replace isn't counted.
        var line = "12.5,-3,1,234.5#x".Replace('#', ';');
        var sum = 0.0;
        Assert.Equal(0, Allocated.By(() =>
        {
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
        Assert.Same(first, new KXRange(3, 5).ToStrInterned("青岚#青岚谷"));
        // The shared string is found from UTF-8 bytes as well: six bytes decode to the same two
        // characters.
        Assert.Same(first, new ReadOnlySpan<byte>("青岚"u8.ToArray()).ToStrInterned(Encoding.UTF8));
    }
}

namespace Base.Tests.Text;

public sealed class StringTests
{
    [Fact]
    public void Formats_are_filled_only_with_something()
    {
        Assert.Equal("{0}{{", "{0}{{".f([]));
        Assert.Equal("{", "{{".f("unused"));
        Assert.Null(((string?)null).Eat([]));
        Assert.Equal($"x1 @{Environment.CurrentManagedThreadId}", "x{0}".fT(1));
        Assert.Equal("a@1", "a@1".fT().Split(' ')[0]);
        Assert.Matches(@"^\d\d:\d\d:\d\d\.\d\d\d : \{0\}$", "{0}".EatWithNow());
        Assert.Equal("<0005>", 5.t("<{0:0000}>"));
    }

    [Fact]
    public void Json_is_laid_out()
    {
        var nl = Environment.NewLine;
        Assert.Equal($"{{{nl}    \"k\": [{nl}        1,{nl}        2{nl}    ]{nl}}}", """{"k":[1,2]}""".IndentJsonG());
        foreach (var text in new[] { """ "a,b:[{\"}" """, """ "c\\" """, "", "no json" })
            Assert.Equal(text, text.IndentJsonG());
        Assert.Equal($"\"\\\\\": {nl}}}", "\"\\\\\":}".IndentJsonG());
    }

    [Fact]
    public void Lists_are_joined()
    {
        Assert.Equal("", ((List<string>?)null).JoinC(","));
        Assert.Equal("a,,b", new List<string?> { "a", null, "b" }.JoinC(","));
        Assert.Equal("2-3", new[] { 1, 2, 3, 4 }.JoinC(1, 2, "-"));
        Assert.Equal("a\r\nb", new[] { "a", "b" }.JoinByCRLF());
    }

    [Fact]
    public void Texts_are_cleaned()
    {
        Assert.Equal(("abc", "Äb", "a"), ("Abc".LowerBeginLetter(), "Äb".LowerBeginLetter(), "A".LowerBeginLetter()));
        Assert.Equal("at X ()", "at X () [0x00000] in <00000000000000000000000000000000>:0".Remove0000InStackTrace());
        Assert.Equal("a\nb\n", "a\n  \t\n\n\nb\n".RemoveEmptyLine());
        Assert.Equal("ab", "a/b\0".RemoveForFileName());
        Assert.Equal(" ", " ".RemoveForFileName());
        Assert.Equal("abc", " a\tb\u3000c\n".RemoveAllEmpty());
        Assert.Equal("a\uFEFFb", "\uFEFFa\uFEFFb\uFEFF\uFEFF".TrimUnicodeBOM());
        Assert.Equal("b-a", "a-b".ReplaceByRegEx("(a)-(b)", "$2-$1"));
    }

    [Fact]
    public void Null_has_nothing()
    {
        const string? none = null;
        Assert.False(none.Visible() || none.NotEmpty() || none.ContainsUnicode() || none.IsDigitalG() || none.StartsWithG(""));
        Assert.True(none.InVisible() && none.NullOrEmpty() && none.IsDigitalG(nullAsZero: true) && none.EqualsIgnoreCase(null));
        Assert.Equal((0, "\"\""), (none.SafeLength(), none.AddDoubleQuoteIf()));
        Assert.True(none.CompareOrdinalG("") < 0 && "B".CompareOrdinalG("a") < 0);
    }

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
        Assert.Equal(("\"x\"", "\"", "\"x\"\""), ("\"x\"".AddDoubleQuoteIf(), "\"".AddDoubleQuoteIf(), "x\"".AddDoubleQuoteIf()));
        Assert.True("aé".ContainsUnicode() is false && "谷".ContainsUnicode());
        Assert.True("".IsDigitalG() && "12".IsDigitalG() && !"1.2".IsDigitalG() && "ab".IsAllEngSmallLetters() && !"aB".IsAllEngSmallLetters());
        Assert.True("a--b".RemoveChar("-", out var ab) && ab == "ab" && !"ab".RemoveChar("-", out _));
        Assert.True("a.b.c".RemoveLastG('.', out var abc) && abc == "a.bc" && !"abc".RemoveLastG('.', out _));
    }

    [Fact]
    public void A_common_beginning_is_found()
    {
        var (common, rests) = StrUtils.FindCommon("abc", "abd", "abcd");
        Assert.Equal(("ab", "c,d,cd"), (common, rests.JoinByCommaC()));
        Assert.Equal(("", "abc"), (StrUtils.FindCommon("abc").Common, StrUtils.FindCommon("abc").Rests[0]));
        Assert.Equal(2, StrUtils.FindCommonLen("abc", "abc", 2));
        Assert.Same(new string("in谷".ToCharArray()).InterG(), new string("in谷".ToCharArray()).InterG());
    }
}

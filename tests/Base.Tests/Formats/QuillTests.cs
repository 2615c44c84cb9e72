/*
 * Tests reading and writing JSON with QuillJSONV2, its facade, and the switch between JSON
 * versions in KXQuillJsonFacade. The decoder leaves its error text and index in static members,
 * and the options are static too, so both test classes belong to one xUnit collection and don't
 * run in parallel. A test must therefore read the error state right after the decode it is about,
 * and put back the options it changes. RandomTree builds the data for the round trips, which write
 * a tree, read it again and compare the two.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Base.Tests.Formats;

[Collection("QuillJSON")]
public sealed class QuillReadTests
{
    /// <summary>
    /// The reader is lenient: commas may be missing or doubled, text after the first complete value
    /// is ignored, an unknown escape such as \q vanishes, and the last of two equal keys wins.
    /// Numbers come back with at most 15 significant digits, so 12345678901234567890 is written as
    /// 1.23456789012346E+19.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1 "b":[1 2 3],}""", """{"a":1,"b":[1,2,3]}""")]
    [InlineData("[,1,,2,]", "[1,2]")]
    [InlineData("{}xyz", "{}")]
    [InlineData(" \t\r\n[ true , false , null ] ", "[true,false,null]")]
    [InlineData("""{"a":1,"a":{"a":2}}""", """{"a":{"a":2}}""")]
    [InlineData("""["\u00e9\"\\\/\b\f\n\r\t", "\q", "\ud83d\udd25"]""", """["é\"\\/\b\f\n\r\t","","🔥"]""")]
    [InlineData("[3000000000, 0.123456789012345, -1.5e3, 1E-7, 12345678901234567890]", "[3000000000,0.123456789012345,-1500,1E-07,1.23456789012346E+19]")]
    [InlineData("[-0, -0e2]", "[-0,-0]")]
    [InlineData("true", "true")]
    [InlineData("-12.5", "-12.5")]
    public void Json_becomes_tables_lists_and_values(string json, string same)
    {
        // Encoding the result again checks the whole tree with one string. Keys are sorted because
        // a Hashtable has no fixed order.
        Assert.Equal(same, QuillJSONV2.jsonEncode(QuillJSONV2.jsonDecode(json), sort: true));
        Assert.True(QuillJSONV2.lastDecodeSuccessful());
    }

    [Fact]
    public void Numbers_are_the_same_everywhere()
    {
        var before = CultureInfo.CurrentCulture;
        // German uses a comma for decimals and a dot for groups, so code that followed the current
        // culture could read 1.5 as 15 or write it as 1,5.
        CultureInfo.CurrentCulture = new("de-DE");
        try { Json_becomes_tables_lists_and_values("[1.5,1.5e3]", "[1.5,1500]"); }
        finally { CultureInfo.CurrentCulture = before; }
    }

    [Fact]
    public void Arrays_have_the_type_that_was_asked_for()
    {
        const string json = """{"a":[[1.5]]}""";
        var table = QuillJSONV2Facade.HashtableFromJsonByV2(json)!;
        Assert.Equal(1.5, ((ArrayList)((ArrayList)table["a"]!)[0]!)[0]);
        // useList changes the type of arrays at all depths, so both the outer and the inner array
        // must be a List here.
        table = QuillJSONV2Facade.HashtableFromJsonByV2(json, useList: true)!;
        Assert.Equal([1.5], (List<object?>)((List<object?>)table["a"]!)[0]!);

        // A root of the wrong kind gives null, not an exception, even though the JSON itself is
        // valid.
        Assert.Null(QuillJSONV2Facade.HashtableFromJsonByV2("[]"));
        Assert.Null(QuillJSONV2Facade.ArrayListFromJsonByV2("{}"));
        Assert.Equal(["a", null], QuillJSONV2Facade.ArrayListFromJsonByV2("""["a",null]""")!.ToArray());
        Assert.Equal([true], QuillJSONV2Facade.ObjectListFromJsonByV2("[true]")!);
    }

    /// <summary>
    /// The index is where reading stopped. In [{"a":}] the value is missing at the closing brace,
    /// index 6; for text that is cut off inside a string it can equal the length, as 7 does for
    /// {"a":"b. A broken number is reported at its first character. An index of -1 means no error
    /// position, which holds for null input and for the literal null.
    /// </summary>
    [Theory]
    [InlineData(null, -1, "输入json是空")]
    [InlineData("null", -1, "parseValue，TOKEN_NULL")]
    [InlineData("", 0, "parseValue，TOKEN_NONE")]
    [InlineData("  ", 0, "parseValue，TOKEN_NONE")]
    [InlineData("""[{"a":}]""", 6, "parseValue，TOKEN_NONE")]
    [InlineData("""{"a" 1}""", 5, "QuillJSONV2.TOKEN_COLON")]
    [InlineData("{a:1}", 1, "parseObject.TokenNone")]
    [InlineData("[1,[2}", 5, "parseValue，TOKEN_NONE")]
    [InlineData("[nul]", 1, "parseValue，TOKEN_NONE")]
    [InlineData("""{"a":"b""", 7, "parseString2出错，数据不全位置1")]
    [InlineData("""["\u00""", 4, "parseString2出错，数据不全位置2")]
    [InlineData("[\"\\", 3, "解析字符串，\\后面没有内容了。")]
    [InlineData("""["a","\u00zz"]""", 8, null)]
    [InlineData("""{"a":1.2.3}""", 5, null)]
    [InlineData("[-]", 1, null)]
    public void Damage_anywhere_fails_the_whole_text(string? json, int index, string? reason)
    {
        Assert.Null(QuillJSONV2.jsonDecode(json));
        // These checks must come before the facade calls below, which decode again and replace the
        // static error state.
        Assert.Equal(index, QuillJSONV2.getLastErrorIndex());
        Assert.Equal(index < 0, QuillJSONV2.lastDecodeSuccessful());
        // Where the row gives no reason, LastError is compared with itself, so its wording is left
        // open.
        Assert.Equal(reason ?? QuillJSONV2.LastError, QuillJSONV2.LastError);
        Assert.Null(QuillJSONV2Facade.HashtableFromJsonByV2(json));
        Assert.Null(QuillJSONV2Facade.ArrayListFromJsonByV2(json));
    }

    [Fact]
    public void What_was_cut_off_is_never_taken_for_whole()
    {
        const string json = """{"Hero:1":{"Name":"\"青岚\"\u0041","Skills":[1,-2.5e1,[true,false,null,{}]]}}""";
        Assert.NotNull(QuillJSONV2.jsonDecode(json));
        // The root object closes with the very last character, so every shorter piece is
        // incomplete, including the empty one. Both the string decoder and the stream reader must
        // refuse it instead of returning the part they have.
        for (var length = 0; length < json.Length; length++)
        {
            Assert.Null(QuillJSONV2.jsonDecode(json[..length]));
            Assert.Null(QuillJSONV2Facade.HashtableFromJsonByV2(new StringReader(json[..length]), null));
        }
    }

    [Fact]
    public void Nesting_has_an_end()
    {
        string Nested(int depth) => new string('[', depth) + new string(']', depth);
        // 512 levels are the deepest that is accepted. Without a limit, the million brackets below
        // could overflow the stack, which .NET can't catch and which would end the whole test run.
        Assert.NotNull(QuillJSONV2.jsonDecode(Nested(512)));
        Assert.Null(QuillJSONV2.jsonDecode(Nested(513)));
        Assert.Null(QuillJSONV2.jsonDecode(new string('[', 1_000_000)));
        // Objects nest through their values, so they need the limit as well as arrays.
        Assert.Null(QuillJSONV2.jsonDecode(string.Concat(Enumerable.Repeat("""{"a":""", 100_000))));
    }

    [Fact]
    public void The_text_around_an_error_can_be_kept()
    {
        QuillJSONV2Config.SaveLastDecode = true;
        Assert.Null(QuillJSONV2.jsonDecode("""{"name":x,"level":12345,"more":1}"""));
        // The unexpected x is at index 8. The snippet runs from five characters before it to
        // fifteen after it, so from index 3 to index 23.
        Assert.Equal("""ame":x,"level":12345,""", QuillJSONV2.getLastErrorSnippet());
        // The option is static. With it off, the next error must give an empty snippet and not the
        // one kept from before.
        QuillJSONV2Config.SaveLastDecode = false;
        Assert.Null(QuillJSONV2.jsonDecode("x"));
        Assert.Equal("", QuillJSONV2.getLastErrorSnippet());
    }

    [Fact]
    public void Streams_are_read_piece_by_piece()
    {
        var random = new Random(5);
        for (var round = 0; round < 40; round++)
        {
            var tree = RandomTree.Table(random, 6);
            // The string can be longer than the largest piece TrickleReader gives, so it often
            // spans several reads. Its last quote is written as an escape, which may itself be
            // split between two pieces.
            tree["long"] = new string('x', random.Next(70_000)) + "\"";
            var json = QuillJSONV2Facade.ToJsonByV2(tree);
            var copy = new StringWriter();
            var read = QuillJSONV2Facade.HashtableFromJsonByV2(new TrickleReader(json, random), copy, useList: round % 2 == 0);
            // The tree holds ArrayLists while even rounds read Lists, so the comparison goes by
            // content and not by list type.
            Assert.True(HashTableUtils.EqualsObject(tree, read));
            // The second argument receives the text as it is read, and must end up with all of it,
            // unchanged.
            Assert.Equal(json, copy.ToString());
        }
    }

    [Fact]
    public void Arrays_of_numbers_are_appended_to_a_list()
    {
        List<double>? numbers = null;
        // A null list is created and handed back through ref; the return value is that same list.
        // Later calls add to it, which is why four numbers are expected in the end.
        Assert.Same(QuillJSONV2Facade.DoubleListFromJsonByV2(" [1.5, 2] ", ref numbers), numbers);
        // Offset 2 and length 18 select [-3000000000 4e2,] from the middle of the array. The
        // brackets outside belong to the surrounding data and must not be read.
        QuillJSONV2Facade.DoubleListFromJsonByV2(new BufferInBuffer("[0[-3000000000 4e2,]]"u8.ToArray(), 2, 18), ref numbers);
        Assert.Equal([1.5, 2, -3000000000, 400], numbers!);

        foreach (var (json, reason) in new[]
        {
            ("", "输入json是空"), ("{}", "parseValueNumberArray.非法TOKEN"), ("[1,\"a\"]", "parseNumArray.非法TOKEN"),
            ("[null]", "parseNumArray.非法TOKEN"), ("[1,2", "parseNumArray.TOKEN_NONE"), ("[1.2.3]", null),
        })
        {
            Assert.Null(QuillJSONV2Facade.DoubleListFromJsonByV2(json, ref numbers));
            // The byte overload must refuse the same texts as the string overload. LastError is
            // checked after this call, so it's the message of the byte reader.
            Assert.Null(QuillJSONV2Facade.DoubleListFromJsonByV2(new BufferInBuffer(Encoding.UTF8.GetBytes(json)), ref numbers));
            Assert.Equal(reason ?? QuillJSONV2.LastError, QuillJSONV2.LastError);
        }
    }

    [Fact]
    public void Arrays_of_strings_are_appended_to_a_list()
    {
        List<object>? strings = null;
        Assert.Same(QuillJSONV2Facade.StringListFromJsonByV2("""["a" "\u0062"]""", ref strings), strings);
        // The slice is ["青岚",] with 7 characters. Reading past its end would meet another quote
        // and bracket.
        QuillJSONV2Facade.StringListFromJsonByV2(new CharBufferSlice("""x["青岚",]"]""".ToCharArray(), 1, 7), ref strings);
        Assert.Equal(["a", "b", "青岚"], strings!);

        foreach (var (json, reason) in new[]
        {
            (null, "输入json是空"), ("\"a\"", "parseValueStringArray.非法TOKEN"), ("[\"a\",3]", "parseStringArray.非法TOKEN"),
            ("[null]", "parseStringArray.非法TOKEN"), ("[\"a\"", "parseStringArray.TOKEN_NONE"), ("[\"a", "parseString2出错，数据不全位置1"),
        })
        {
            Assert.Null(QuillJSONV2Facade.StringListFromJsonByV2(json, ref strings));
            Assert.Equal(reason, QuillJSONV2.LastError);
        }
    }

    /// <summary>Gives a few characters at a time.</summary>
    private sealed class TrickleReader(string text, Random random) : StringReader(text)
    {
        /// <summary>
        /// At least one character is given whenever one is asked for, because a result of 0 would
        /// mean the end of the text. Half of the reads give 1 to 4 characters, the others up to
        /// 39,999.
        /// </summary>
        public override int Read(char[] buffer, int index, int count) =>
            base.Read(buffer, index, Math.Min(count, random.Next(2) == 0 ? random.Next(1, 5) : random.Next(1, 40_000)));
    }
}

[Collection("QuillJSON")]
public sealed class QuillWriteTests
{
    private enum Kind { Hero }

    public static TheoryData<object?, string> Values => new()
    {
        { null, "null" },
        { new Hashtable { ["b"] = 3, ["a"] = "x\u0001" }, """{"a":"x\u0001","b":3}""" },
        { new Dictionary<string, string?> { ["b"] = null, ["a"] = "1" }, """{"a":"1","b":null}""" },
        { new Dictionary<string, int> { ["a"] = -1 }, """{"a":-1}""" },
        { new object?[] { 'c', 1.5m, true, (byte)1, long.MinValue, null }, """["c","1.5",true,1,-9223372036854775808,null]""" },
        { new List<double> { 0.1 + 0.2, 1e14, 1e15, 0.0001, 0.00001, -2.5 }, "[0.3,100000000000000,1E+15,0.0001,1E-05,-2.5]" },
        { new List<float> { 0.1f, 1e7f, 16777216f }, "[0.1,1E+07,1.677722E+07]" },
        { "\"\\/\b\f\n\r\t\u007f\u009f 青岚🔥", """
            "\"\\/\b\f\n\r\t\u007f\u009f 青岚🔥"
            """ },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Values_are_written_without_blanks(object? value, string json) => Assert.Equal(json, QuillJSONV2.jsonEncode(value, sort: true));

    [Fact]
    public void What_is_written_can_be_read_again()
    {
        // The fixed seed makes a failing round come back in the next run.
        var random = new Random(3);
        for (var round = 0; round < 2000; round++)
        {
            var tree = RandomTree.Table(random, 5);
            // The remainders by 2, 3 and 5 are independent, so all eight combinations of escaping,
            // spacing and sorting occur within any 30 rounds.
            KXQuillJsonConfig.EscapeAllUnicode = round % 2 == 0;
            KXQuillJsonConfigV2.SpaceBetweenItems = round % 3 == 0;
            var json = QuillJSONV2Facade.ToJsonByV2(tree, sort: round % 5 == 0);
            Assert.True(HashTableUtils.EqualsObject(tree, QuillJSONV2Facade.HashtableFromJsonByV2(json)), json);
            if (KXQuillJsonConfig.EscapeAllUnicode)
                Assert.DoesNotContain(json, static c => c is < ' ' or > '~');
        }
        Assert.Equal("[1, 2]", Spaced([1, 2]));

        static string Spaced(int[] numbers)
        {
            KXQuillJsonConfigV2.SpaceBetweenItems = true;
            // Both options are static and would change what later tests in the collection expect.
            try { return QuillJSONV2Facade.ToJsonByV2(numbers); }
            finally { KXQuillJsonConfigV2.SpaceBetweenItems = KXQuillJsonConfig.EscapeAllUnicode = false; }
        }
    }

    [Fact]
    public void What_has_no_json_is_refused()
    {
        var e = Assert.Throws<NotSupportedException>(() => QuillJSONV2.jsonEncode(Kind.Hero));
        Assert.Equal($"QuillJson不支持该类型: [{typeof(Kind).FullName}]", e.Message);
        // Keys must be strings; a number as key isn't converted.
        Assert.Throws<InvalidCastException>(() => QuillJSONV2.jsonEncode(new Hashtable { [1] = 1 }));
        var endless = new ArrayList();
        // The list contains itself, so writing it has to end with an exception instead of
        // recursing until the stack overflows.
        endless.Add(endless);
        Assert.Throws<NotSupportedException>(() => QuillJSONV2.jsonEncode(endless));
    }

    [Fact]
    public void Another_version_can_read_and_write()
    {
        Assert.Equal(QuillJsonVersion.MW, KXQuillJsonFacade.CurrentVersion);
        Assert.Equal("""["青"]""", new[] { "青" }.toJson());
        Assert.Equal("""{"a":"b"}""", new Dictionary<string, string> { ["a"] = "b" }.toJson());
        try
        {
            KXQuillJsonFacade.SetQuillJsonVersion(QuillJsonVersion.ORG);
            // ORG escapes what isn't ASCII, and the emoji takes two escapes, one for each half of
            // its surrogate pair. MW above left 青 as it is.
            Assert.Equal("""["\u9752\ud83d\udd25"]""", new[] { "青🔥" }.toJson());
            Assert.Equal("青🔥", """["\u9752\ud83d\udd25"]""".arrayListFromJson()![0]);
            // A value that has no JSON form gives null here, where QuillJSONV2 throws. A lone half
            // of a surrogate pair, below, does throw.
            Assert.Null(new object[] { DayOfWeek.Friday }.toJson());
            Assert.Null("[1, x".arrayListFromJson());
            Assert.Throws<FormatException>(() => """["\ud83d"]""".arrayListFromJson());
            var numbers = new List<int> { 3, 1, 2 };
            // For a list, sortKeys sorts the items, and it does so in the caller's own list, as
            // the next check shows.
            Assert.Equal("[1,2,3]", numbers.toJson(sortKeys: true));
            Assert.Equal([1, 2, 3], numbers);

            var e = Assert.Throws<Mini.KXNullReferenceException>(() => KXQuillJsonFacade.SetQuillJsonVersion(QuillJsonVersion.SS));
            Assert.Equal("IQuillJsonBySS没有注册", e.Message);
            // The version is already SS although the call threw, but the functions in use are
            // still those of ORG: 青 is escaped in the next check.
            Assert.Equal(QuillJsonVersion.SS, KXQuillJsonFacade.CurrentVersion);
            Assert.Equal("""["\u9752"]""", new[] { "青" }.toJson());
        }
        finally
        {
            KXQuillJsonFacade.SetQuillJsonVersion(QuillJsonVersion.MW);
        }
        Assert.Equal("b", """{"a":"b"}""".hashtableFromJson()!["a"]);

        var before = KXQuillJsonFacade.ListToJsonFunc;
        // The extension method toJson goes through this delegate, so replacing it changes the
        // result for arrays at once. It is static and is put back below.
        KXQuillJsonFacade.ListToJsonFunc = static (list, _) => $"{list!.Count}";
        Assert.Equal("1", new[] { "青" }.toJson());
        KXQuillJsonFacade.ListToJsonFunc = before;
    }
}

/// <summary>Untyped data of any shape, with the texts and numbers that are hard to write.</summary>
internal static class RandomTree
{
    /// <summary>
    /// Each entry is a whole character. The emoji is one string of two chars, so a random text
    /// never holds half of a surrogate pair.
    /// </summary>
    private static readonly string[] characters =
        ["a", "b", " ", "\"", "\\", "/", "\b", "\f", "\n", "\r", "\t", "\0", "\u001F", "\u007F", "\u0085", "é", "青", "岚", "🔥", "{", "]", ":", ","];

    public static Hashtable Table(Random random, int depth)
    {
        var table = new Hashtable();
        // Counts down to and including 0, so 1 to 8 entries are drawn. Equal texts overwrite each
        // other, which can leave fewer keys.
        for (var i = random.Next(8); i >= 0; i--)
            table[Text(random)] = Value(random, depth - 1);
        return table;
    }

    /// <summary>
    /// At depth 0 only the first five cases can be drawn, none of which nests, so the recursion
    /// ends. Whole numbers are made doubles, the type in which the reader returns them. Fractions
    /// have at most 11 digits before the point and 3 after it, which fits in the 15 digits the
    /// writer keeps.
    /// </summary>
    private static object? Value(Random random, int depth) => random.Next(depth > 0 ? 8 : 5) switch
    {
        0 => null,
        1 => random.Next(2) == 0,
        2 => Text(random),
        3 => (double)random.Next(-100, 100),
        4 => Math.Round(random.NextDouble() * Math.Pow(10, random.Next(12)), 3),
        5 => new ArrayList(Enumerable.Range(0, random.Next(6)).Select(_ => Value(random, depth - 1)).ToArray()),
        _ => Table(random, depth),
    };

    private static string Text(Random random) =>
        string.Concat(random.GetItems(characters, random.Next(12)));
}

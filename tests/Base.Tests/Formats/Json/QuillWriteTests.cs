/*
 * Checks how QuillJSONV2 writes JSON, that its facade reads the same data back, and how
 * KXQuillJsonFacade switches between versions. Data for the round trip comes from RandomTree. The
 * settings, the current version and the writing delegate are static, so a test that changes them
 * has to put them back. The shared xUnit collection keeps its tests from running side by side.
 */
using System.Collections;

namespace Formats.Tests.Json;

[Collection("QuillJSON")]
public sealed class QuillWriteTests
{
    private enum Kind { Hero }

    /// <summary>
    /// Numbers are written rounded: 0.1 + 0.2 is 0.30000000000000004 as a double but gives 0.3, and
    /// the float 16777216 keeps seven digits. Doubles turn to exponents at 1e15 and at 0.00001. A
    /// decimal becomes a string, as a char does.
    /// </summary>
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

    /// <summary>
    /// Sorting is needed for a fixed text, since a Hashtable promises no order.
    /// </summary>
    [Theory]
    [MemberData(nameof(Values))]
    public void Values_are_written_without_blanks(object? value, string json) => Assert.Equal(json, QuillJSONV2.jsonEncode(value, sort: true));

    [Fact]
    public void What_is_written_can_be_read_again()
    {
        var random = new Random(3);
        for (var round = 0; round < 2000; round++)
        {
            var tree = RandomTree.Table(random, 5);
            // The periods 2, 3 and 5 have no common factor, so all eight mixes of the three
            // switches come up within 30 rounds. The fixed seed repeats the same trees.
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
            // The text is made before finally runs. That block also clears EscapeAllUnicode, which
            // the loop above sets, so both settings end as false.
            KXQuillJsonConfigV2.SpaceBetweenItems = true;
            try { return QuillJSONV2Facade.ToJsonByV2(numbers); }
            finally { KXQuillJsonConfigV2.SpaceBetweenItems = KXQuillJsonConfig.EscapeAllUnicode = false; }
        }
    }

    [Fact]
    public void What_has_no_json_is_refused()
    {
        var e = Assert.Throws<NotSupportedException>(() => QuillJSONV2.jsonEncode(Kind.Hero));
        Assert.Equal($"QuillJson不支持该类型: [{typeof(Kind).FullName}]", e.Message);
        Assert.Throws<InvalidCastException>(() => QuillJSONV2.jsonEncode(new Hashtable { [1] = 1 }));
        // A list that holds itself has no end, so the writer must give up by itself.
        var endless = new ArrayList();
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
            Assert.Equal("""["\u9752\ud83d\udd25"]""", new[] { "青🔥" }.toJson());
            Assert.Equal("青🔥", """["\u9752\ud83d\udd25"]""".arrayListFromJson()![0]);
            Assert.Null(new object[] { DayOfWeek.Friday }.toJson());
            Assert.Null("[1, x".arrayListFromJson());
            Assert.Throws<FormatException>(() => """["\ud83d"]""".arrayListFromJson());
            // With sortKeys this version sorts a list of numbers too, and does so in place: the
            // caller's own list has changed afterwards.
            var numbers = new List<int> { 3, 1, 2 };
            Assert.Equal("[1,2,3]", numbers.toJson(sortKeys: true));
            Assert.Equal([1, 2, 3], numbers);

            // The version is set before the missing implementation is noticed. CurrentVersion
            // therefore says SS after the exception, while writing still goes the way of ORG and
            // escapes 青.
            var e = Assert.Throws<Mini.KXNullReferenceException>(() => KXQuillJsonFacade.SetQuillJsonVersion(QuillJsonVersion.SS));
            Assert.Equal("IQuillJsonBySS没有注册", e.Message);
            Assert.Equal(QuillJsonVersion.SS, KXQuillJsonFacade.CurrentVersion);
            Assert.Equal("""["\u9752"]""", new[] { "青" }.toJson());
        }
        finally
        {
            KXQuillJsonFacade.SetQuillJsonVersion(QuillJsonVersion.MW);
        }
        Assert.Equal("b", """{"a":"b"}""".hashtableFromJson()!["a"]);

        var before = KXQuillJsonFacade.ListToJsonFunc;
        KXQuillJsonFacade.ListToJsonFunc = static (list, _) => $"{list!.Count}";
        Assert.Equal("1", new[] { "青" }.toJson());
        KXQuillJsonFacade.ListToJsonFunc = before;
    }
}

using System.Globalization;
using KXFrameWork.Code;

namespace Merrow.Test;

public static partial class ZeroAllocFormatFixture
{
    private const int MostParts = 16;

    private static readonly char[] braces = ['{', '}'];

    private static void TestSplits()
    {
        foreach (var (text, parts) in new (string, string[])[]
        {
            ("", [""]), ("##", ["", "", ""]), ("#", ["", ""]), ("{#}", ["", ""]), ("#a#", ["", "a", ""]), ("#####", ["", "", "", "", "", ""]),
            ("a#", ["a", ""]), ("##a###", ["", "", "a", "", "", ""]), ("##a##", ["", "", "a", "", ""]), ("{a#}", ["a", ""]),
        })
            Check.Same(parts, CharSpanSplitTests.TrimThenSplitGTest(text, braces, '#', MostParts), text);
        foreach (var (text, part, expected) in new[] { ("##abc##", "abcd", false), ("", "", true), ("{}", "", true), ("{#}", "", true), ("{a#b}", "", false) })
            Check.Equal(expected, CharSpanSplitTests.ContainsAsSubTest(text, braces, '#', part), text);
        foreach (var text in new[] { "##abc#", "{{abc}}", "{abc}", "{abc", "abc}", "abc", "#abc", "abc#", "#abc#", "ddd#abc#", "#abc##", "#abc#ddd#" })
        {
            Check.True(CharSpanSplitTests.ContainsAsSubTest(text, braces, '#', "abc"), text);
            Check.True(!CharSpanSplitTests.ContainsAsSubTest(text, braces, '#', "abcd"), text);
        }
        Check.Equal(1.01f, "1.01".AsSpan().ToSingle(NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
        Check.True("ABC测试".AsSpan().ContainsG('测') && !"ABC测试".AsSpan().ContainsG('风') && !"".AsSpan().ContainsG('A'));
        Check.True(FormatTest.Emojis.ContainsG(FormatTest.Emojis.AsSpan(0, 13)) && FormatTest.Emojis.ContainsG("★") && !"ABC测试".ContainsG("X"));
        RecordSplits.All();
    }
}

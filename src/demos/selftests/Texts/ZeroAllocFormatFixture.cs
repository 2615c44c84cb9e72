using System.Globalization;
using System.Text;
using KXFrameWork.Code;
using MLib.Files;

namespace Merrow.Test;

/// <summary>
/// Every way in which the program fills in and cuts texts gives what the platform gives, whatever is in them.
/// </summary>
public static class ZeroAllocFormatFixture
{
    private const int MostParts = 16;

    private static readonly char[] braces = ['{', '}'];
    private static readonly List<string> lines = [];
    private static bool echo;

    /// <param name="dumpToFile">Keeps the texts in a file of the temporary folder.</param>
    /// <param name="dumpToMini">Shows them.</param>
    public static void Do(bool dumpToFile, bool dumpToMini)
    {
        echo = dumpToMini;
        lines.Clear();
        Check.Equal("Join测试,a,b", Dump(new[] { "Join测试", "a", "b" }.JoinByAP(',')));
        TestBuilder();
        var failed = FormatTest.Cases.Count(static one => !Passes(one.Name, one.Format, one.T0, one.T1));
        FormatTest.FormatArgs(Dump);
        TestSplits();
        if (dumpToFile)
            string.Join(Environment.NewLine, lines).SaveToFile(PlatformAware.InTemp("ZeroAllocFormatResult.txt"));
        Check.Equal(0, failed);
        Mini.Success("ZeroAllocFormat测试通过");
    }

    public static string Dump(string msg)
    {
        lines.Add(msg);
        if (echo)
            Mini.Info("{0}", msg);
        return msg;
    }

    /// <summary>One that fails doesn't keep the others from being tried.</summary>
    private static bool Passes(string memo, string format, object? t0, object? t1)
    {
        try
        {
            FormatTest.Test(format, t0, t1, Dump);
            return true;
        }
        catch (Exception e)
        {
            Mini.Warn("测试出现异常[{0}] [{1}]：{2}", memo, format, e.Message);
            return false;
        }
    }

    /// <summary>Characters of one, two and three bytes.</summary>
    private static void TestBuilder()
    {
        var expected = "foo";
        var builder = new StringBuilderByAP(nameof(ZeroAllocFormatFixture), expected);
        foreach (var letter in "\u007F\u0080\u9BD6")
        {
            expected += new string(letter, 10);
            for (var i = 0; i < 10; i++)
                builder.Append(letter);
            Check.Equal(expected, Dump(builder.ToStringG()));
        }
        using var utf8 = builder.GetBytesAndDispose(nameof(ZeroAllocFormatFixture), Encoding.UTF8);
        Check.Same(Encoding.UTF8.GetBytes(expected), utf8.ToSpan().ToArray());
    }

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

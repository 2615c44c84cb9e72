using System.Globalization;
using System.Numerics;
using System.Text;
using MLib.Files;

namespace Merrow.Test;

/// <summary>
/// Every way in which the program fills in and cuts texts gives what the platform gives, whatever is in them.
/// </summary>
public static partial class ZeroAllocFormatFixture
{
    private const string Emojis = "࿙࿚🔥₪❤←★ハート𐐷: 家族: 👩‍👩‍👧‍👧(絵文字)";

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
        foreach (var (format, a, b) in Formats)
            TestFormat(format, a, b);
        Check.Equal("00000100-00000200", Dump("{0:00000000}-{1:00000000}".f(100, 200)));
        Check.Equal(@"12,12:34:56", Dump(@"{0:h\,h\:mm\:ss}".f(new TimeSpan(12, 34, 56))));
        TestSplits();
        if (dumpToFile)
            string.Join(Environment.NewLine, lines).SaveToFile(PlatformAware.InTemp("ZeroAllocFormatResult.txt"));
        Mini.Success("ZeroAllocFormat测试通过");
    }

    private static (string Format, object? A, object? B)[] Formats =>
    [
        ("", 100, 200), ("abcdefg", 100, 200), ("{0}", 100, 200), ("{0}{1}", 100, 200),
        ("abc{0}def{1}", 100, 200), ("abc{0}def{1}ghi", 100, 200), ("abc{{0}}def{1}ghi", 100, 200),
        ("abc{0:X}def{1:X}ghi", 100, 1), ("abc{0}def{1}ghi", Guid.NewGuid(), null), ("abc{0:e}def{1:e}ghi", Math.PI, null),
        ("abc{0}def{1:X}", nint.MinValue, nint.MaxValue), ("abc{0}def{1:X}", nuint.MinValue, nuint.MaxValue),
        ("abc{0:}def{1:F3}", Vector2.Zero, new Vector2(MathF.PI)),
        ("abc{0:E0}def{1:N}", new Vector3(float.MinValue, float.NaN, float.MaxValue), new Vector3(MathF.PI)),
        ("ハート: {0}, 家族: {1}(絵文字)", "❤", "👩‍👩‍👧‍👧"), ("Unicode字符串 [{0}] {1}", Emojis, 1000),
    ];

    private static void TestFormat(string format, object? a, object? b)
    {
        var expected = string.Format(CultureInfo.CurrentCulture, format, a, b);
        Check.Equal(expected, Dump(format.f(a, b)), format);
        Check.Equal(expected, Dump(format.f0(a, b)), format);
        Check.Equal(expected, Dump(string.Format(CultureInfo.CurrentCulture, CompositeFormat.Parse(format), a, b)), format);
        var builder = new StringBuilderByAP(nameof(ZeroAllocFormatFixture), format.f(a, b));
        using var utf8 = builder.GetBytesAndDispose(nameof(ZeroAllocFormatFixture), Encoding.UTF8);
        Check.Equal(expected, Dump(Encoding.UTF8.GetString(utf8.ToSpan())), format);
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

    private static string Dump(string msg)
    {
        lines.Add(msg);
        if (echo)
            Mini.Info("{0}", msg);
        return msg;
    }
}

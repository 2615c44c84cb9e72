using System.Globalization;
using System.Numerics;
using System.Text;

namespace KXFrameWork.Code;

/// <summary>Every way in which the program fills in a text gives what the platform gives.</summary>
public static class FormatTest
{
    internal const string Emojis = "࿙࿚🔥₪❤←★ハート𐐷: 家族: 👩‍👩‍👧‍👧(絵文字)";

    /// <summary>A format and two values for each.</summary>
    public static IEnumerable<(string Name, string Format, object? T0, object? T1)> Cases =>
    [
        ("EmptyFormat", "", 100, 200),
        ("NoFormat", "abcdefg", 100, 200),
        ("SingleFormat", "{0}", 100, 200),
        ("DoubleFormat", "{0}{1}", 100, 200),
        ("DoubleFormat2", "abc{0}def{1}", 100, 200),
        ("DoubleFormat3", "abc{0}def{1}ghi", 100, 200),
        ("NullableB", "abc{0:X}def{1:X}ghi", 100, 1),
        ("NullableC", "abc{0}def{1}ghi", Guid.NewGuid(), null),
        ("NullableD", "abc{0:e}def{1:e}ghi", Math.PI, null),
        ("Comment", "abc{{0}}def{1}ghi", 100, 200),
        ("FormatIntPtr", "abc{0}def{1:X}", nint.MinValue, nint.MaxValue),
        ("FormatIntPtr", "abc{0}def{1:X}", nuint.MinValue, nuint.MaxValue),
        ("FormattableObject", "abc{0:}def{1:F3}", Vector2.Zero, new Vector2(MathF.PI)),
        ("FormattableObject", "abc{0:E0}def{1:N}", new Vector3(float.MinValue, float.NaN, float.MaxValue), new Vector3(MathF.PI)),
        ("Unicode", "ハート: {0}, 家族: {1}(絵文字)", "❤", "👩‍👩‍👧‍👧"),
        ("Unicode", "Unicode字符串 [{0}] {1}", Emojis, 1000),
    ];

    public static void Do()
    {
        foreach (var (_, format, t0, t1) in Cases)
            Test(format, t0, t1, Dump);
        FormatArgs(Dump);
    }

    /// <param name="dump">Takes each text before it is compared.</param>
    public static void Test(string format, object? t0, object? t1, Func<string, string> dump)
    {
        var expected = string.Format(CultureInfo.CurrentCulture, format, t0, t1);
        Check.Equal(expected, dump(format.f(t0, t1)), format);
        Check.Equal(expected, dump(format.f0(t0, t1)), format);
        Check.Equal(expected, dump(string.Format(CultureInfo.CurrentCulture, CompositeFormat.Parse(format), t0, t1)), format);
        var builder = new StringBuilderByAP(nameof(FormatTest), format.f(t0, t1));
        using var utf8 = builder.GetBytesAndDispose(nameof(FormatTest), Encoding.UTF8);
        Check.Equal(expected, dump(Encoding.UTF8.GetString(utf8.ToSpan())), format);
    }

    public static void FormatArgs(Func<string, string> dump)
    {
        Check.Equal("00000100-00000200", dump("{0:00000000}-{1:00000000}".f(100, 200)));
        Check.Equal("12,12:34:56", dump(@"{0:h\,h\:mm\:ss}".f(new TimeSpan(12, 34, 56))));
    }

    public static string Dump(string msg)
    {
        Mini.Info("{0}", msg);
        return msg;
    }
}

/// <summary>The name by which code that came with an update knows these checks.</summary>
public static class KXCodeAotUtils
{
    public static void TestStrSplitPooled() => StrSplitPooledFixture.Do();
}

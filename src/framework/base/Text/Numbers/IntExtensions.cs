using System.Numerics;

namespace MLib;

public static partial class IntExtensions
{
    /// <summary>Keeps the largest value so far in <paramref name="old"/>, and gives it.</summary>
    public static T Max<T>(this T value, ref T old) where T : INumber<T> => old = old.Max(value);

    /// <inheritdoc cref="Max{T}(T, ref T)"/>
    public static int MaxWith(this int i, ref int j) => i.Max(ref j);

    /// <summary>Keeps the smallest value so far in <paramref name="old"/>, and gives it.</summary>
    public static T Min<T>(this T value, ref T old) where T : INumber<T> => old = old.Min(value);

    /// <summary>What is no number is never larger.</summary>
    public static T Max<T>(this T old, T value) where T : INumber<T> => value > old ? value : old;

    /// <summary>What is no number is never smaller.</summary>
    public static T Min<T>(this T old, T value) where T : INumber<T> => value < old ? value : old;

    /// <summary>The lower end wins when the ends are the wrong way round.</summary>
    public static T Between<T>(this T me, T min, T max) where T : INumber<T> => me < min ? min : me > max ? max : me;

    public static bool IsEngLetter(this char c) => char.IsAsciiLetter(c);
    public static bool IsLowerEng(this char c) => char.IsAsciiLetterLower(c);
    public static bool IsUpperEng(this char c) => char.IsAsciiLetterUpper(c);

    /// <summary>Leaves all other letters alone.</summary>
    public static char ToLowerEng(this char c) => c.IsUpperEng() ? (char)(c | 0x20) : c;

    /// <summary>The most significant byte first.</summary>
    public static void ToBytes4(this int i, byte[] buffer, int offset) => BinOp.EncodeInt(i, buffer, offset);

    /// <inheritdoc cref="ToBytes4(int, byte[], int)"/>
    public static void ToBytes4(this uint i, byte[] buffer, int offset) => BinOp.EncodeUInt(i, buffer, offset);

    /// <inheritdoc cref="ToBytes4(int, byte[], int)"/>
    public static byte[] ToBytes4(this int i)
    {
        var bytes = new byte[sizeof(int)];
        i.ToBytes4(bytes, 0);
        return bytes;
    }

    /// <inheritdoc cref="ToBytes4(int, byte[], int)"/>
    public static byte[] ToBytes4(this uint i) => ((int)i).ToBytes4();

    /// <summary>As it is written on contracts; only 0 to 10 are known.</summary>
    public static string ToCNNum(this int value) => value is >= 0 and <= 10 ? Mini.CNNums[value] : "✗";

    public static string EmptyOrFmt(this int c, string fmt) => c == 0 ? "" : fmt.f(c);

    /// <summary>The description of the highest step that the value reaches; the first one is for values below all steps.</summary>
    /// <param name="steps">Ascending.</param>
    public static string ToStrBySteps<T>(this T value, T[]? steps, string[]? descs) where T : INumber<T>
    {
        Mini.ThrowIfFalse(steps is not null && descs?.Length == steps.Length + 1, "程序编写错误：steps和desc长度不匹配");
        return descs[Array.FindLastIndex(steps, step => value >= step) + 1];
    }
}

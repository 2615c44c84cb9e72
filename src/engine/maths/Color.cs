/*
 * Holds a colour as four floats and turns it into hex text, bytes or one packed integer and back.
 * Text goes through TryParse, which ends in FromBytes; on the way out Packed and ToString share
 * Byte, which clamps and rounds. The fields themselves are not clamped, so a sum or product may
 * leave 0 to 1 until it is written.
 */
using System.Globalization;

namespace Engine;

/// <summary>Red, green, blue and opacity, 0 to 1, not premultiplied.</summary>
public struct Color(float r, float g, float b, float a = 1) : IEquatable<Color>
{
    public float r = r;
    public float g = g;
    public float b = b;
    public float a = a;

    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    /// <summary>
    /// All four fields are zero, so a Color that nobody has set is transparent black, not White.
    /// </summary>
    public static Color Clear => default;
    public static Color Red => new(1, 0, 0);
    public static Color Green => new(0, 1, 0);
    public static Color Blue => new(0, 0, 1);
    /// <summary>
    /// In bytes this is 255, 235, 4, warmer than plain red plus green.
    /// </summary>
    public static Color Yellow => new(1, 0.92156863f, 0.015686275f);
    public static Color Cyan => new(0, 1, 1);
    public static Color Magenta => new(1, 0, 1);
    public static Color Gray => new(0.5f, 0.5f, 0.5f);

    /// <summary>"#RGB", "#RRGGBB" or "#RRGGBBAA"; the sign may be missing.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        text = text.TrimStart('#');
        // A caller that ignores the result gets White, since this stands when the check below
        // fails.
        color = White;
        // At most eight hex digits get through, so the value fits 32 bits. The style admits
        // neither signs, spaces nor "0x".
        if (text.Length is not (3 or 6 or 8)
            || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        // Times 17 doubles a hex digit: "#F80" gives 15, 8 and 0, so 255, 136 and 0, the same as
        // "#FF8800". The casts to byte cut off the higher channels.
        color = text.Length switch
        {
            3 => FromBytes((byte)((value >> 8 & 15) * 17), (byte)((value >> 4 & 15) * 17), (byte)((value & 15) * 17)),
            6 => FromBytes((byte)(value >> 16), (byte)(value >> 8), (byte)value),
            _ => FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value),
        };
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour: write #RRGGBB or #RRGGBBAA");

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public readonly Color WithAlpha(float alpha) => new(r, g, b, alpha);

    /// <summary>
    /// Opacity is blended apart from the colour, so White halfway to Clear is grey 0.5 at opacity
    /// 0.5.
    /// </summary>
    public static Color Lerp(Color from, Color to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new(from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t, from.a + (to.a - from.a) * t);
    }

    /// <summary>The four channels as bytes, red lowest: the form that vertices carry.</summary>
    public readonly uint Packed => Byte(r) | Byte(g) << 8 | Byte(b) << 16 | Byte(a) << 24;

    public static Color operator *(Color x, Color y) => new(x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a);
    public static bool operator ==(Color x, Color y) => x.Equals(y);
    public static bool operator !=(Color x, Color y) => !x.Equals(y);

    /// <summary>
    /// Exact, without tolerance. Unlike the == of floats, float.Equals takes NaN as equal to NaN,
    /// which keeps such a colour findable as a key.
    /// </summary>
    public readonly bool Equals(Color other) =>
        r.Equals(other.r) && g.Equals(other.g) && b.Equals(other.b) && a.Equals(other.a);
    public override readonly bool Equals(object? obj) => obj is Color other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(r, g, b, a);
    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"#{Byte(r):X2}{Byte(g):X2}{Byte(b):X2}{Byte(a):X2}");

    /// <summary>
    /// The cast cuts decimals off, so 0.5 is added to round: 0.5 becomes 128. Without the clamp a
    /// channel above 1 would spill into its neighbour's bits in Packed.
    /// </summary>
    private static uint Byte(float channel) => (uint)(Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}

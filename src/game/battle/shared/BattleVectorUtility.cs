/*
 * Parses comma-separated text into vectors and quaternions, independent of the machine's culture.
 * Each public method supplies the ranges, lets Split fill them, and parses the pieces it needs;
 * too few numbers, or a malformed one, end in a FormatException.
 */
using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Vectors as authors write them: "(1.5, 0, -2)", with or without the parentheses.</summary>
public static class BattleVectorUtility
{
    public static Vec2 ToVec2(string text)
    {
        // One range more than needed, because the last range takes the whole remainder: of
        // "1,2,3,4" it holds "3,4", and 2 still parses cleanly.
        Span<Range> parts = stackalloc Range[3];
        var numbers = Split(text, parts, 2);
        return Vec2.Get(Int(numbers[parts[0]]), Int(numbers[parts[1]]));

        static int Int(ReadOnlySpan<char> number) => int.Parse(number, NumberStyles.Integer, CultureInfo.InvariantCulture);
    }

    public static Vector2 ToVector2(string text)
    {
        Span<Range> parts = stackalloc Range[3];
        var numbers = Split(text, parts, 2);
        return new(Float(numbers[parts[0]]), Float(numbers[parts[1]]));
    }

    public static Vector3 ToVector3(string text)
    {
        Span<Range> parts = stackalloc Range[4];
        var numbers = Split(text, parts, 3);
        return new(Float(numbers[parts[0]]), Float(numbers[parts[1]]), Float(numbers[parts[2]]));
    }

    public static Quaternion ToQuaternion(string text)
    {
        Span<Range> parts = stackalloc Range[5];
        var numbers = Split(text, parts, 4);
        return new(Float(numbers[parts[0]]), Float(numbers[parts[1]]), Float(numbers[parts[2]]), Float(numbers[parts[3]]));
    }

    private static ReadOnlySpan<char> Split(string text, Span<Range> parts, int count)
    {
        // Parentheses go first and whitespace after, so a parenthesis is only removed where it is
        // the outermost character.
        var numbers = text.AsSpan().TrimStart('(').TrimEnd(')').Trim();
        if (numbers.Split(parts, ',') < count)
            throw new FormatException($"“{text}” has fewer than {count} numbers");
        return numbers;
    }

    private static float Float(ReadOnlySpan<char> number) =>
        float.Parse(number, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
}

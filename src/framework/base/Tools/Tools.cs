using System.Diagnostics;
using Engine;

namespace MLib;

/// <summary>Tools for angles, shapes and colours.</summary>
public abstract class Tools : ToolsShared
{
    public const float FLOAT_TOLERANCE = 0.00001f;

    public static bool FloatEqual(float a, float b) => Math.Abs(a - b) < FLOAT_TOLERANCE;
    public static float Limit(float value, float min, float max) => value < min ? min : value > max ? max : value;

    /// <summary>In degrees below 360, from up to the right.</summary>
    public static float Angle(Vector2 p)
    {
        var degrees = Degrees(MathF.Atan2(p.x, p.y));
        return p.x < 0 ? degrees + 360 : degrees;
    }

    /// <summary>Whether a place lies in a circle that is tilted away by the rotation around x.</summary>
    public static bool InEclipse(Vector3 pos, Vector3 basePoint, Vector3 rotation, float longArm)
    {
        var x = (pos.x - basePoint.x) / longArm;
        var y = (pos.y - basePoint.y) / (longArm * MathF.Cos(rotation.x * MathF.PI / 180));
        return x * x + y * y <= 1;
    }

    /// <summary>Whether a direction lies in a sector. In degrees, from the right counter-clockwise.</summary>
    /// <param name="startAngle">The middle of the sector, which <paramref name="rotation_z"/> turns on.</param>
    public static bool InRange(Vector2 vec, float startAngle, float rotation_z, float widspread)
    {
        var fromMiddle = MathF.IEEERemainder(Degrees(MathF.Atan2(vec.y, vec.x)) - startAngle - rotation_z, 360);
        return Math.Abs(fromMiddle) <= widspread / 2;
    }

    /// <summary>RRGGBB, or RRGGBBAA.</summary>
    public static Color GetColor(string str)
    {
        var value = Convert.ToUInt32(str, 16);
        if (str.Length <= 6)
            value = value << 8 | 0xFF;
        return Color.FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }

    /// <summary>With the program that the system has for such addresses.</summary>
    public static void openURL(string url)
    {
        var address = new Uri(url);
        // The system would run a file that is a program.
        if (address.IsFile)
            throw new ArgumentException($"[{url}]不是网址", nameof(url));
        using var _ = Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true });
    }

    public static void ShuffleList<T>(List<T> list) => list.Shuffle();
    public static void ShuffleArray<T>(T[] array) => array.Shuffle();

    private static float Degrees(float radians) => radians * 180 / MathF.PI;
}

/*
 * Turns objects into upper-case hex without spaces, and hex back into objects, through a given
 * model. Tests can so compare bytes as text; spaces are dropped before parsing.
 */
namespace Serialization.Tests.Model;

internal static class Hex
{
    public static string ToHex(this TypeModel model, object value)
    {
        using var stream = new MemoryStream();
        model.Serialize(stream, value);
        return Convert.ToHexString(stream.ToArray());
    }

    /// <param name="value">What the bytes are added to.</param>
    public static T FromHex<T>(this TypeModel model, string hex, T? value = default) =>
        (T)model.Deserialize(new MemoryStream(Convert.FromHexString(hex.Replace(" ", "", StringComparison.Ordinal))), value, typeof(T))!;
}

using System.Text.Encodings.Web;
using System.Text.Json;

namespace KXFrameWork.Common;

/// <summary>JSON of plain objects by their public fields and properties, without the framework's own JSON library.</summary>
public static class EngineJsonExts
{
    private static readonly JsonSerializerOptions plain = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonSerializerOptions indented = new(plain) { WriteIndented = true };

    public static string ToJsonU(this object thing, bool pretty = false) =>
        JsonSerializer.Serialize(thing, thing.GetType(), pretty ? indented : plain);

    public static T? FromJsonU<T>(this string text) => JsonSerializer.Deserialize<T>(text, plain);
}

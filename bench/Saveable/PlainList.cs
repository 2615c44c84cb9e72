/*
 * Reads and writes a list of numbers that stands in JSON as a text, such as "[1,2]" with its
 * quotes, by handling the inner JSON on its own.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Saveable.Bench;

/// <summary>In a save, lists are JSON within a text.</summary>
public sealed class PlainList : JsonConverter<List<int>>
{
    /// <summary>
    /// ValueSpan is the raw text between the quotes with escapes left in, which digits, commas and
    /// brackets don't need.
    /// </summary>
    public override List<int>? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<List<int>>(reader.ValueSpan);

    public override void Write(Utf8JsonWriter writer, List<int> value, JsonSerializerOptions options) =>
        writer.WriteStringValue(JsonSerializer.Serialize(value));
}

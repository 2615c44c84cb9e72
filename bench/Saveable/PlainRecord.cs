using System.Text.Json;
using System.Text.Json.Serialization;

namespace Saveable.Bench;

/// <summary>A player or a hero, as somebody would write it who only wants to read a save.</summary>
public sealed class PlainRecord
{
    public int _id { get; set; }
    public string? Name { get; set; }
    public int Level { get; set; }
    public long Exp { get; set; }
    public float Power { get; set; }

    [JsonConverter(typeof(PlainList))]
    public List<int>? Skills { get; set; }

    [JsonConverter(typeof(PlainList))]
    public List<int>? Heroes { get; set; }
}

/// <summary>In a save, lists are JSON within a text.</summary>
public sealed class PlainList : JsonConverter<List<int>>
{
    public override List<int>? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<List<int>>(reader.ValueSpan);

    public override void Write(Utf8JsonWriter writer, List<int> value, JsonSerializerOptions options) =>
        writer.WriteStringValue(JsonSerializer.Serialize(value));
}

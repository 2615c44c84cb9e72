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

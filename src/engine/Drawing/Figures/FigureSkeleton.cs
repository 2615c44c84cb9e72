using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>What all persons have in common, as it is stored, beside some notes for those who draw.</summary>
[JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
internal sealed record FigureSkeleton
{
    public required Dictionary<string, float> Bones { get; set; }
    public required Dictionary<string, JsonElement> Rest { get; set; }
    public Dictionary<string, Bow> Strings { get; set; } = [];
    public Dictionary<string, string> Palette { get; set; } = [];

    /// <summary>A weapon whose limbs bend while the other hand draws its string.</summary>
    internal sealed record Bow
    {
        public required float[][] Limb { get; set; }
        public required float[][] Bent { get; set; }
        public required float[] Rest { get; set; }
        public required float[] Aim { get; set; }
        public string? Load { get; set; }
        [JsonPropertyName("w")] public float Width { get; set; }
        public float Cord { get; set; }
    }
}

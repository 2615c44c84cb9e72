using System.Text.Json.Nodes;

namespace GameHost.Players;

/// <summary>Puts the later difference over an earlier one, or over a save. Both map objects to their attributes, as texts.</summary>
internal static class Differences
{
    private static readonly System.Text.Json.JsonSerializerOptions plain =
        new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Merge(string earlier, IEnumerable<string> later)
    {
        var merged = JsonNode.Parse(earlier)!.AsObject();
        foreach (var difference in later)
            foreach (var (name, changes) in JsonNode.Parse(difference)!.AsObject())
                if (merged[name] is JsonObject known && changes is JsonObject changed)
                    foreach (var (attribute, value) in changed)
                        known[attribute] = value?.DeepClone();
                else
                    merged[name] = changes?.DeepClone();
        return merged.ToJsonString(plain);
    }

    /// <summary>A save has no removed attributes in it.</summary>
    public static string WithoutRemoved(string save)
    {
        var objects = JsonNode.Parse(save)!.AsObject();
        foreach (var record in objects.Select(entry => entry.Value).OfType<JsonObject>())
            foreach (var removed in record.Where(entry => entry.Value is null).Select(entry => entry.Key).ToList())
                record.Remove(removed);
        return objects.ToJsonString(plain);
    }
}

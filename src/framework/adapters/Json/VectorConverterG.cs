/*
 * Converts the engine's vectors and quaternions for Newtonsoft.Json, which asks CanConvert first
 * and then calls WriteJson or ReadJson. Both go by the same component names, so what is written
 * here can be read back by the same converter.
 */
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KXFrameWork.Common;

/// <summary>Writes vectors and quaternions as their components alone: {"x":1.0,"y":2.0}.</summary>
public sealed class VectorConverterG : JsonConverter
{
    private static readonly string[] names = ["x", "y", "z", "w"];

    public bool EnableVector2 { get; init; } = true;
    public bool EnableVector3 { get; init; } = true;
    public bool EnableVector4 { get; init; } = true;
    public bool EnableQuaternion { get; init; } = true;

    /// <summary>
    /// Types must match exactly; one that is switched off is left to the serializer's usual
    /// handling.
    /// </summary>
    public override bool CanConvert(Type objectType) =>
        (EnableVector2 && objectType == typeof(Vector2))
        || (EnableVector3 && objectType == typeof(Vector3))
        || (EnableVector4 && objectType == typeof(Vector4))
        || (EnableQuaternion && objectType == typeof(Quaternion));

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        // The order must match names: Vector3(1, 2, 3) gives x, y and z, and w isn't written.
        ReadOnlySpan<float> components = value switch
        {
            Vector2 v => [v.x, v.y],
            Vector3 v => [v.x, v.y, v.z],
            Vector4 v => [v.x, v.y, v.z, v.w],
            Quaternion q => [q.x, q.y, q.z, q.w],
            _ => [],
        };
        // Null matches none of the types, so it ends up here.
        if (components.IsEmpty)
        {
            writer.WriteNull();
            return;
        }
        writer.WriteStartObject();
        for (var i = 0; i < components.Length; i++)
        {
            writer.WritePropertyName(names[i]);
            writer.WriteValue(components[i]);
        }
        writer.WriteEndObject();
    }

    /// <summary>Null and missing components are 0.</summary>
    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        // Load throws on a token that doesn't start an object, such as an array.
        var json = reader.TokenType == JsonToken.Null ? [] : JObject.Load(reader);
        float x = json.Value<float>("x"), y = json.Value<float>("y"), z = json.Value<float>("z"), w = json.Value<float>("w");
        // A quaternion read from {} is therefore all zeros, not the identity rotation.
        return objectType == typeof(Vector2) ? new Vector2(x, y)
            : objectType == typeof(Vector3) ? new Vector3(x, y, z)
            : objectType == typeof(Vector4) ? new Vector4(x, y, z, w)
            : new Quaternion(x, y, z, w);
    }
}

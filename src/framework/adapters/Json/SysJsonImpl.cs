/*
 * Writes and reads objects with System.Text.Json, by their public fields. The resolver passes each
 * type's contract to KeepFields before it is used, which drops the properties, so they are neither
 * written nor filled on reading.
 */
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace KXFrameWork.Common;

/// <summary>Takes the public fields of an object and nothing else.</summary>
public sealed class SysJsonImpl : SingletonI<SysJsonImpl, ISysJson>, ISysJson
{
    private static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFields } },
    };

    public string ToJsonSYS(object? obj) => JsonSerializer.Serialize(obj, options);
    public T? FromJsonSYS<T>(string json) => JsonSerializer.Deserialize<T>(json, options);

    private static void KeepFields(JsonTypeInfo type)
    {
        // Counts down so that RemoveAt never shifts an item still to be checked.
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].AttributeProvider is not FieldInfo)
                type.Properties.RemoveAt(i);
    }
}

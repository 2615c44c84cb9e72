/*
 * Binds the JSON interfaces to their engines and holds three of the implementations. Link hands
 * over NJsonImpl, QuillJsonByNImpl and FastJsonHelper; the first two work through NJsonExts, so
 * they share its settings and leave out members that are null. SysJsonImpl stands apart, with
 * System.Text.Json and options of its own, and Link doesn't bind it.
 */
using System.Collections;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace KXFrameWork.Common;

/// <summary>The engine for objects of any type.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class NJson : AbsDynamicLinkLibraryAutoBootable<NJson>
{
    public static void Link()
    {
        if (Linked("NJson", Link))
            return;
        Solo<INJson, NJsonImpl>.Bind();
        Solo<IQuillJsonByN, QuillJsonByNImpl>.Bind();
        Solo<IFastJsonEngine, FastJsonHelper>.Bind();
    }
}

public sealed class NJsonImpl : SingletonI<NJsonImpl, INJson>, INJson
{
    public string ToJsonN(object? obj) => NJsonExts.ToJsonN(obj);
    /// <summary>
    /// A text that can't be read is kept by JsonErrorDump before the exception goes on; the
    /// overload with a Type only throws.
    /// </summary>
    public T? FromJsonN<T>(string json) => NJsonExts.FromJsonN<T>(json);
    public object? FromJsonN(string json, Type type) => NJsonExts.FromJsonN(json, type);
}

/// <summary>Untyped JSON by the engine for objects, which can't read it into hash tables.</summary>
public sealed class QuillJsonByNImpl : SingletonI<QuillJsonByNImpl, IQuillJsonByN>, IQuillJsonByN
{
    /// <summary>
    /// A null table gives the text null, sorted or not.
    /// </summary>
    public string toJson(Hashtable? obj, bool sort) => (sort ? obj?.ToSortedStrDict() : (object?)obj).ToJsonN();

    public string toJson(Dictionary<string, string>? obj, bool sort) =>
        (sort && obj is not null ? new SortedDictionary<string, string>(obj) : (object?)obj).ToJsonN();

    public string toJson(IList? obj, bool sort) => obj.ToJsonN();

    /// <summary>
    /// Null comes back for a null text and for the JSON null alike, an empty list for [].
    /// </summary>
    public ArrayList? stringArrayListFromJson(string? json) =>
        json?.FromJsonN<List<string>>() is { } strings ? new(strings) : null;

    public Hashtable? hashtableFromJson(string? json) => throw new NotImplementedException();
}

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
        // Backwards, since RemoveAt moves the later items down, and those have been checked
        // already.
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].AttributeProvider is not FieldInfo)
                type.Properties.RemoveAt(i);
    }
}

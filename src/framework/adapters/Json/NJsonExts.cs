using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Bson;
using Newtonsoft.Json.Serialization;

namespace MLib;

/// <summary>Turns objects of any type into JSON or its binary form and back.</summary>
public static partial class NJsonExts
{
    /// <summary>For texts: members that are null are left out.</summary>
    public static readonly JsonSerializerSettings Settings = new()
    {
        NullValueHandling = NullValueHandling.Ignore,
        Converters = [new VectorConverterG()],
    };

    private static readonly JsonSerializerSettings withNulls = new() { Converters = [new VectorConverterG()] };

    public static string ToJsonN(this object? obj, bool indented = false) =>
        JsonConvert.SerializeObject(obj, indented ? Formatting.Indented : Formatting.None, Settings);

    public static object? FromJsonN(this string str, Type type)
    {
        try
        {
            return JsonConvert.DeserializeObject(str, type, Settings);
        }
        catch (JsonReaderException) when (WithoutNeedlessEscapes(str) is var mended && mended != str)
        {
            return JsonConvert.DeserializeObject(mended, type, Settings);
        }
    }

    /// <summary>Keeps a text that can't be read for developers, see <see cref="JsonErrorDump"/>.</summary>
    public static T? FromJsonN<T>(this string str)
    {
        try
        {
            return (T?)FromJsonN(str, typeof(T));
        }
        catch
        {
            JsonErrorDump.Save(str, typeof(T));
            throw;
        }
    }

    public static byte[] ToBsonN(this object? obj)
    {
        var bytes = new MemoryStream();
        using var writer = new BsonDataWriter(bytes);
        JsonSerializer.Create(withNulls).Serialize(writer, obj);
        return bytes.ToArray();
    }

    public static object? FromBsonN(this byte[] data, Type type)
    {
        var serializer = JsonSerializer.Create(withNulls);
        using var reader = new BsonDataReader(new MemoryStream(data));
        // The bytes don't tell a list from an object.
        reader.ReadRootValueAsArray = serializer.ContractResolver.ResolveContract(type) is JsonArrayContract;
        return serializer.Deserialize(reader, type);
    }

    public static T? FromBsonN<T>(this byte[] data) => (T?)FromBsonN(data, typeof(T));

    /// <summary>Members that are null stay null, whatever a new object has there.</summary>
    public static T? CloneByJsonN<T>(this T obj) =>
        JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(obj, withNulls), withNulls);

    /// <inheritdoc cref="CloneByJsonN"/>
    public static T? CloneByBsonN<T>(this T obj) => FromBsonN<T>(ToBsonN(obj));

    /// <summary>People write a backslash before letters that need none.</summary>
    private static string WithoutNeedlessEscapes(string json) =>
        Escape().Replace(json, static one => "\"'\\/bfnrtu".Contains(one.Value[1]) ? one.Value : one.Value[1..]);

    [GeneratedRegex(@"\\.", RegexOptions.Singleline)]
    private static partial Regex Escape();
}

using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace KXFrameWork.Common;

/// <summary>JSON as bytes in pooled arrays, by code that was generated for the types.</summary>
public sealed class FastJsonHelper : SingletonI<FastJsonHelper, IFastJsonEngine>, IFastJsonEngine
{
    private static JsonSerializerOptions options = new() { IncludeFields = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver() };

    public void Configure(IReadOnlyList<object> resolvers) => options = new()
    {
        IncludeFields = true,
        TypeInfoResolver = JsonTypeInfoResolver.Combine([.. resolvers.Cast<IJsonTypeInfoResolver>()]),
    };

    /// <param name="obj">What to write.</param>
    /// <param name="owner">Who holds the bytes and returns them.</param>
    public static BufferFromPool ToJson<T>(T obj, string owner)
    {
        using var stream = new KXPooledMemStream(owner);
        JsonSerializer.Serialize(stream, obj, options);
        return stream.TakeOut();
    }

    /// <summary>Returns the bytes in any case.</summary>
    public static T? FromJsonAndDispose<T>(ref BufferFromPool bf)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(bf.ToSpan(), options);
        }
        finally
        {
            bf.Dispose();
        }
    }
}

/*
 * Lets a callback fill a map, one key with one value per call. A nested map or vector is filled by
 * a callback of its own, and several numbers under one key make one value.
 */
namespace MLib.FlexBuffers;

/// <summary>As <see cref="IFlexBufferVectorBuilder"/>, with a key for each value. The keys come in any order.</summary>
public interface IFlexBufferMapBuilder
{
    void AddNull(string key);
    void Add(string key, long value, bool indirect = false);
    void Add(string key, params ReadOnlySpan<long> values);
    void Add(string key, ulong value, bool indirect = false);
    void Add(string key, params ReadOnlySpan<ulong> values);
    void Add(string key, double value, bool indirect = false);
    void Add(string key, params ReadOnlySpan<double> values);
    void Add(string key, bool value);
    void Add(string key, string value);
    void Add(string key, byte[] value);
    void Map(string key, Action<IFlexBufferMapBuilder> map);
    void Vector(string key, Action<IFlexBufferVectorBuilder> vector);
}

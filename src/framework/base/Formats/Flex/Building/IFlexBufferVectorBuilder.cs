namespace MLib.FlexBuffers;

public interface IFlexBufferVectorBuilder
{
    void AddNull();

    /// <param name="indirect">Outside the slots, so that one large number doesn't widen them all.</param>
    void Add(long value, bool indirect = false);

    /// <summary>2, 3 or 4 numbers as one value.</summary>
    void Add(params ReadOnlySpan<long> values);

    /// <inheritdoc cref="Add(long, bool)"/>
    void Add(ulong value, bool indirect = false);

    /// <inheritdoc cref="Add(ReadOnlySpan{long})"/>
    void Add(params ReadOnlySpan<ulong> values);

    /// <inheritdoc cref="Add(long, bool)"/>
    void Add(double value, bool indirect = false);

    /// <inheritdoc cref="Add(ReadOnlySpan{long})"/>
    void Add(params ReadOnlySpan<double> values);

    void Add(bool value);
    void Add(string value);
    void Add(byte[] value);
    void Map(Action<IFlexBufferMapBuilder> map);
    void Vector(Action<IFlexBufferVectorBuilder> vector);
}

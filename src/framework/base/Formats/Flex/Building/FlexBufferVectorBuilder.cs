/*
 * Passes each element of a vector on to one shared FlexBuffer, which puts it on its stack. Map and
 * Vector note the height of the stack, let a callback add the contents, then have all that lies
 * above that height made into one container.
 */
namespace MLib.FlexBuffers;

public readonly struct FlexBufferVectorBuilder(FlexBuffer buffer) : IFlexBufferVectorBuilder
{
    public void AddNull() => buffer.AddNull();
    public void Add(long value, bool indirect = false) => _ = indirect ? buffer.AddIndirect(value) : buffer.Add(value);
    public void Add(ulong value, bool indirect = false) => _ = indirect ? buffer.AddIndirect(value) : buffer.Add(value);
    public void Add(double value, bool indirect = false) => _ = indirect ? buffer.AddIndirect(value) : buffer.Add(value);
    public void Add(bool value) => buffer.Add(value);
    public void Add(string value) => buffer.Add(value);
    public void Add(byte[] value) => buffer.Add(value);

    /// <summary>
    /// The element type of the span picks the overload of buffer.Add, so the numbers in one call
    /// all get the same type.
    /// </summary>
    public void Add(params ReadOnlySpan<long> values) => buffer.AddFixedVector(values, buffer.Add);
    public void Add(params ReadOnlySpan<ulong> values) => buffer.AddFixedVector(values, buffer.Add);
    public void Add(params ReadOnlySpan<double> values) => buffer.AddFixedVector(values, buffer.Add);

    public void Map(Action<IFlexBufferMapBuilder> map)
    {
        var start = buffer.StartVector();
        map(new FlexBufferMapBuilder(buffer));
        // The callback may add keys in any order, so they are sorted here.
        buffer.SortAndEndMap(start);
    }

    public void Vector(Action<IFlexBufferVectorBuilder> vector)
    {
        var start = buffer.StartVector();
        vector(new FlexBufferVectorBuilder(buffer));
        buffer.EndVector(start, typed: false, fix: false);
    }
}

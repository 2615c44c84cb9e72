/*
 * Builds a whole buffer from callbacks. FlexBufferBuilder makes the FlexBuffer, has one map or
 * vector filled, and finishes it as the root. The two builder structs hold nothing but that
 * buffer, so nested builders write to the same stack. FlexBufferMapBuilder adds a key and leaves
 * the value to FlexBufferVectorBuilder. Callbacks run inside the call that takes them, so an inner
 * container is written before the one around it.
 */
namespace MLib.FlexBuffers;

/// <summary>
/// Builds a buffer from what a callback adds:
/// <code>FlexBufferBuilder.Map(hero => { hero.Add("name", "沈青"); hero.Vector("cards", cards => cards.Add(7)); })</code>
/// </summary>
public static class FlexBufferBuilder
{
    public static byte[] Map(Action<IFlexBufferMapBuilder> map)
    {
        var buffer = new FlexBuffer();
        // The map is the one value left on the stack, which Finish needs for the root.
        new FlexBufferVectorBuilder(buffer).Map(map);
        return buffer.Finish();
    }

    public static byte[] Vector(Action<IFlexBufferVectorBuilder> vector)
    {
        var buffer = new FlexBuffer();
        new FlexBufferVectorBuilder(buffer).Vector(vector);
        return buffer.Finish();
    }
}

/// <summary>As <see cref="IFlexBufferVectorBuilder"/>, with a key for each value. The keys come in any order.</summary>
public interface IFlexBufferMapBuilder
{
    void AddNull(string key);
    void Add(string key, long value, bool indirect = false);
    /// <summary>
    /// Add(key, 1, 2, 3) comes here, while one number alone goes to the overload above.
    /// </summary>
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

/// <summary>
/// Lets a callback add the elements of a vector, one for each call; they may have different types.
/// </summary>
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

public readonly struct FlexBufferMapBuilder(FlexBuffer buffer) : IFlexBufferMapBuilder
{
    public void AddNull(string key) => ValueOf(key).AddNull();
    public void Add(string key, long value, bool indirect = false) => ValueOf(key).Add(value, indirect);
    public void Add(string key, params ReadOnlySpan<long> values) => ValueOf(key).Add(values);
    public void Add(string key, ulong value, bool indirect = false) => ValueOf(key).Add(value, indirect);
    public void Add(string key, params ReadOnlySpan<ulong> values) => ValueOf(key).Add(values);
    public void Add(string key, double value, bool indirect = false) => ValueOf(key).Add(value, indirect);
    public void Add(string key, params ReadOnlySpan<double> values) => ValueOf(key).Add(values);
    public void Add(string key, bool value) => ValueOf(key).Add(value);
    public void Add(string key, string value) => ValueOf(key).Add(value);
    public void Add(string key, byte[] value) => ValueOf(key).Add(value);
    public void Map(string key, Action<IFlexBufferMapBuilder> map) => ValueOf(key).Map(map);
    public void Vector(string key, Action<IFlexBufferVectorBuilder> vector) => ValueOf(key).Vector(vector);

    /// <summary>
    /// A key has to lie right before its value on the stack, so what this returns is for one add
    /// only: a second would upset the pairs that SortAndEndMap counts on.
    /// </summary>
    private FlexBufferVectorBuilder ValueOf(string key)
    {
        buffer.AddKey(key);
        return new(buffer);
    }
}

public readonly struct FlexBufferVectorBuilder(FlexBuffer buffer) : IFlexBufferVectorBuilder
{
    public void AddNull() => buffer.AddNull();
    /// <summary>
    /// An indirect number leaves just an offset in the slot. Among small numbers, 100000 would make
    /// all slots 4 bytes wide; added as indirect, it lets them stay at 1 if it lies near enough.
    /// </summary>
    public void Add(long value, bool indirect = false) => _ = indirect ? buffer.AddIndirect(value) : buffer.Add(value);
    public void Add(ulong value, bool indirect = false) => _ = indirect ? buffer.AddIndirect(value) : buffer.Add(value);
    public void Add(double value, bool indirect = false) => _ = indirect ? buffer.AddIndirect(value) : buffer.Add(value);
    public void Add(bool value) => buffer.Add(value);
    public void Add(string value) => buffer.Add(value);
    public void Add(byte[] value) => buffer.Add(value);

    /// <summary>
    /// The numbers become one element, a typed vector of their own, and don't join the elements
    /// around them.
    /// </summary>
    public void Add(params ReadOnlySpan<long> values) => buffer.AddFixedVector(values, buffer.Add);
    public void Add(params ReadOnlySpan<ulong> values) => buffer.AddFixedVector(values, buffer.Add);
    public void Add(params ReadOnlySpan<double> values) => buffer.AddFixedVector(values, buffer.Add);

    public void Map(Action<IFlexBufferMapBuilder> map)
    {
        // The height of the stack is all that marks where the map begins, so it has to be taken
        // before the callback adds anything.
        var start = buffer.StartVector();
        map(new FlexBufferMapBuilder(buffer));
        buffer.SortAndEndMap(start);
    }

    public void Vector(Action<IFlexBufferVectorBuilder> vector)
    {
        var start = buffer.StartVector();
        vector(new FlexBufferVectorBuilder(buffer));
        // Untyped, as the callback may mix types; each element then has a type byte.
        buffer.EndVector(start, typed: false, fix: false);
    }
}

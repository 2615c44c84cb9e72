namespace MLib.FlexBuffers;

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

    private FlexBufferVectorBuilder ValueOf(string key)
    {
        buffer.AddKey(key);
        return new(buffer);
    }
}

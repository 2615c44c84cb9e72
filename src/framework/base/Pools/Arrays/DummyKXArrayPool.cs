namespace MLib;

/// <summary>Pools nothing: each rent is a new array.</summary>
public sealed class DummyKXArrayPool<T> : IKXArrayPool<T>
{
    public int MaxSize => int.MaxValue;
    public string Status => "DummyKXArrayPool";
    public T[] Rent(int cap) => new T[cap];
    public void Return(T[] buf, bool clear) { }
    public void ReleaseMemoryDevOnly() { }
}

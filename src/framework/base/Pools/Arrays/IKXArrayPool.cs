namespace KXFrameWork.Interface.IOC;

/// <summary>An array pool for one element type. Any thread may use it.</summary>
public interface IKXArrayPool<T>
{
    /// <summary>Lets go of the arrays that it holds, where it can.</summary>
    void ReleaseMemoryDevOnly();

    /// <summary>An array of at least this length, with whatever its last user left in it.</summary>
    T[] Rent(int cap);

    void Return(T[] buf, bool clear);

    /// <summary>The largest request that it serves.</summary>
    int MaxSize { get; }

    string Status { get; }
}

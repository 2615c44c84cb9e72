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

public interface IKXArrayPoolSharedCreator
{
    /// <summary>An <see cref="IKXArrayPool{T}"/> for arrays of this type, or null.</summary>
    object? GetDefaultArrayPool(Type type);
}

public interface IKXArrayPoolArgs
{
    /// <summary>Fills the pools with arrays of the usual sizes.</summary>
    void Warmup();

    int DefaultMaxArrayLength(Type type);
    int DefaultMaxNumberOfArraysPerBucket(Type type);
}

/// <summary>Optional: an array pool with settings and a status of its own, for all element types.</summary>
public interface IArrayPoolCustom : ISolo
{
    bool EnableLog { get; set; }

    void ResetSharedDevOnly<T>();
    int MaxSize<T>();
    string? Status<T>();
    string? StatusEx<T>();
}

/// <summary>A component that keeps what an object pool wants to know about its object.</summary>
public interface IPoolHolder
{
    object? State { get; set; }
}

public interface IKnowPoolHolderType
{
    /// <summary>A component type that is an <see cref="IPoolHolder"/>.</summary>
    Type PoolHolderType { get; }
}

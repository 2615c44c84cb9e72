using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>The platform's concurrent queue as an <see cref="IKXSimpleQueue{T}"/>; it never refuses.</summary>
public sealed class KXConcurrentQueue<T> : ConcurrentQueue<T>, IKXSimpleQueue<T>
{
    public new bool Enqueue(T item)
    {
        base.Enqueue(item);
        return true;
    }

    public bool DequeueFromOneThread([MaybeNullWhen(false)] out T item) => TryDequeue(out item);
}

using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>Any thread adds, one thread takes.</summary>
public interface IKXSimpleQueue<T>
{
    /// <summary>False when the queue refused the item.</summary>
    bool Enqueue(T item);

    bool DequeueFromOneThread([MaybeNullWhen(false)] out T t);
}

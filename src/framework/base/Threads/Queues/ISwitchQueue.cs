namespace MLib;

/// <summary>Any thread adds; one consumer takes what has come so far with <see cref="Switch"/> and reads it without locks.</summary>
public interface ISwitchQueue<T>
{
    /// <summary>What was added and not yet taken.</summary>
    int Count { get; }

    /// <summary>False when the queue refused the item.</summary>
    /// <param name="forceAsync">The consumer goes on in a thread of its own, never inside this call.</param>
    bool Enqueue(T obj, bool forceAsync);

    T? Dequeue();

    /// <summary>Nothing is left of what the consumer took.</summary>
    bool Empty();

    void Switch();

    /// <summary>Adding has ended; what is there can still be taken.</summary>
    bool Closed { get; }
}

namespace KXFrameWork.EG.Concurrency.Core;

public sealed class QueueFullException : Exception
{
    public QueueFullException(string message) : base(message) { }

    public QueueFullException(int depth) : base($"Attempted to enqueue item into full queue: {depth}") => Depth = depth;

    public int Depth { get; }
}

namespace MLib;

/// <summary>Completes a task that has nothing to say but that it is done.</summary>
public sealed class TaskCompleteSourceVoid : TaskCompletionSource<bool>
{
    public void SetResult() => SetResult(true);

    /// <summary>False when it was complete before.</summary>
    public bool TrySetResult() => TrySetResult(true);
}

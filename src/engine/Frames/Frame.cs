namespace Engine;

/// <summary>
/// Waits that the frame loop ends: <c>await Frame.Next();</c> Code goes on in the world's thread, inside the frame that
/// ended the wait. A cancelled wait throws <see cref="OperationCanceledException"/> in the next frame.
/// </summary>
public static class Frame
{
    public static ValueTask Next(CancellationToken cancel = default) => Count(1, cancel);

    public static ValueTask Count(int frames, CancellationToken cancel = default)
    {
        var world = World.Current;
        return world.Waits.Add(FrameWait.Kind.Frames, world.Time.Frame + frames, null, cancel);
    }

    /// <summary>Seconds of game time, which stands still while its scale is 0.</summary>
    public static ValueTask Wait(float seconds, CancellationToken cancel = default)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        var world = World.Current;
        return world.Waits.Add(FrameWait.Kind.Time, world.Time.Now + seconds, null, cancel);
    }

    /// <summary>Seconds of frame time, whatever the game's time scale.</summary>
    public static ValueTask WaitUnscaled(float seconds, CancellationToken cancel = default)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        var world = World.Current;
        return world.Waits.Add(FrameWait.Kind.UnscaledTime, world.Time.UnscaledNow + seconds, null, cancel);
    }

    /// <summary>Asks once a frame, first in this or the next one.</summary>
    public static ValueTask Until(Func<bool> test, CancellationToken cancel = default) =>
        World.Current.Waits.Add(FrameWait.Kind.Test, 0, test, cancel);

    /// <summary>After the picture of this frame was drawn.</summary>
    public static ValueTask End(CancellationToken cancel = default) =>
        World.Current.Waits.Add(FrameWait.Kind.End, 0, null, cancel);

    /// <summary>Goes on in the world's thread: at once when already there.</summary>
    public static ValueTask ToMainThread(CancellationToken cancel = default)
    {
        cancel.ThrowIfCancellationRequested();
        return World.Current.MainThread.IsCurrent ? ValueTask.CompletedTask : Next(cancel);
    }
}

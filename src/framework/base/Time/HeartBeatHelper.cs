namespace MLib;

/// <summary>Sends at an interval until it is stopped. A run of failures is told once, and so is its end.</summary>
public sealed class HeartBeatHelper(
    TimeSpan interval, Func<Task> sendOneAsync, Action onSendOK, Action<Exception> onFirstError, Action onStopped)
{
    private readonly AsyncAutoResetEvent stopping = new(false);
    private readonly AsyncAutoResetEvent force = new(false);
    private bool failing;

    /// <summary>Kept beyond a pause that ended by itself, so that the next <see cref="Trigger"/> doesn't wake nobody.</summary>
    private Task? forced;

    /// <summary>Ends when it was stopped. The callbacks run where the caller's context sends them.</summary>
    public async Task StartAsync()
    {
        var stop = stopping.WaitAsync();
        for (var goesOn = true; goesOn; goesOn = await Pause(stop))
        {
            try
            {
                var send = sendOneAsync();
                if (await Task.WhenAny(stop, send) == stop)
                {
                    // Its failure is no news any more.
                    _ = send.IgnoreG();
                    break;
                }
                await send;
                if (failing)
                    onSendOK();
                failing = false;
            }
            catch (Exception e)
            {
                if (!failing)
                {
                    failing = true;
                    onFirstError(e);
                }
            }
        }
        onStopped();
    }

    public void Stop() => stopping.Set(forceContinueAsync: false);

    /// <summary>False when it was stopped.</summary>
    private async Task<bool> Pause(Task stop)
    {
        using var over = new CancellationTokenSource();
        forced ??= force.WaitAsync();
        var goesOn = await Task.WhenAny(stop, forced, Task.Delay(interval, over.Token)) != stop;
        over.Cancel();
        if (forced.IsCompleted)
            forced = null;
        return goesOn;
    }

    /// <summary>Sends at once, or once more when it is sending.</summary>
    public void Trigger() => force.Set(forceContinueAsync: false);
}

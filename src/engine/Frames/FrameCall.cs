namespace Engine;

/// <summary>Code that the frame loop calls later, or again and again, until it is disposed or one of its owners is gone.</summary>
public sealed class FrameCall : IDisposable
{
    private readonly EngineObject[] owners;
    private bool isDisposed;

    private FrameCall(EngineObject[] owners) => this.owners = owners;

    public bool IsOver => isDisposed || Array.Exists(owners, static owner => owner.Destroyed);

    public void Dispose() => isDisposed = true;

    /// <summary>Once, after so many seconds of game time.</summary>
    public static FrameCall After(float seconds, Action action, params EngineObject[] owners) =>
        Start(() => Frame.Wait(seconds), action, owners, once: true);

    public static FrameCall EverySeconds(float seconds, Action action, params EngineObject[] owners) =>
        Start(() => Frame.Wait(seconds), action, owners, once: false);

    /// <summary>In every frame, or in each nth.</summary>
    public static FrameCall EveryFrames(int frames, Action action, params EngineObject[] owners) =>
        Start(() => Frame.Count(frames), action, owners, once: false);

    private static FrameCall Start(Func<ValueTask> wait, Action action, EngineObject[] owners, bool once)
    {
        var call = new FrameCall(owners);
        call.Run(wait, action, once).Forget();
        return call;
    }

    private async Task Run(Func<ValueTask> wait, Action action, bool once)
    {
        do
        {
            await wait();
            if (IsOver)
                return;
            EngineConsole.Guard(action);
        }
        while (!once);
        isDisposed = true;
    }
}

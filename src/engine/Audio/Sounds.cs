namespace Engine;

/// <summary>What is heard of a world: the device, once there is one, and who listens.</summary>
public sealed class Sounds : WorldSystem
{
    internal readonly List<AudioListener> Listeners = [];

    public override Stage Stage => Stage.Draw;

    /// <summary>Without one the world is silent.</summary>
    public IAudioOutput? Output { get; set; }

    public AudioListener? Listener => Listeners.Count > 0 ? Listeners[^1] : null;

    public override void Step()
    {
        if (Output is not null)
            Output.Volume = Listener?.Volume ?? 1;
    }

    public override void Close() => Output?.Dispose();
}

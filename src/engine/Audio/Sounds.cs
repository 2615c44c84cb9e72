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

/// <summary>Hears the world. Of several that are active only the one that became so last counts.</summary>
public sealed class AudioListener : Component
{
    /// <summary>How loud everything is, 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    protected internal override void OnEnabled() => World.System<Sounds>().Listeners.Add(this);
    protected internal override void OnDisabled() => World.System<Sounds>().Listeners.Remove(this);
}

/// <summary>A device that sounds. Without one the game is silent, but its sounds still take their time.</summary>
public interface IAudioOutput : IDisposable
{
    /// <summary>How loud everything is, 0 to 1.</summary>
    float Volume { set; }

    /// <summary>Starts to sound what the reader gives, which belongs to the output from now on.</summary>
    IAudioVoice Play(AudioReader sound, float volume);
}

/// <summary>One sound that is playing. It ends by itself when its reader does.</summary>
public interface IAudioVoice
{
    float Volume { set; }
    void Stop();
}

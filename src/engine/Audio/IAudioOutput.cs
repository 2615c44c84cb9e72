namespace Engine;

/// <summary>A device that sounds. Without one the game is silent, but its sounds still take their time.</summary>
public interface IAudioOutput : IDisposable
{
    /// <summary>How loud everything is, 0 to 1.</summary>
    float Volume { set; }

    /// <summary>Starts to sound what the reader gives, which belongs to the output from now on.</summary>
    IAudioVoice Play(AudioReader sound, float volume);
}

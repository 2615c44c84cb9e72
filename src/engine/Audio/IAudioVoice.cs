namespace Engine;

/// <summary>One sound that is playing.</summary>
public interface IAudioVoice
{
    float Volume { set; }
    bool IsPaused { set; }
    void Stop();
}

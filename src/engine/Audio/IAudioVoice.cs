namespace Engine;

/// <summary>One sound that is playing. It ends by itself when its reader does.</summary>
public interface IAudioVoice
{
    float Volume { set; }
    void Stop();
}

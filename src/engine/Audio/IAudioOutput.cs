namespace Engine;

/// <summary>A device that sounds. Without one the game is silent, but its sounds still take their time.</summary>
public interface IAudioOutput : IDisposable
{
    /// <summary>Starts samples as they lie in the clip, from a sample frame on; null when the device refuses.</summary>
    IAudioVoice? Play(ReadOnlyMemory<short> samples, int channels, int rate, int from, bool loop, float volume);
}

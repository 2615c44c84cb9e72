using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>One sound. The game sets what it wishes, the sound thread carries it out.</summary>
internal sealed unsafe class SdlVoice(AudioReader sound, float volume, AutoResetEvent wake) : IAudioVoice
{
    private const float secondsAhead = 0.25f, secondsOfEnd = 0.015f;

    private readonly float[] part = new float[2048 * sound.Channels];
    private volatile float volume = volume;
    private volatile bool isStopped;
    private SDL_AudioStream* stream;
    private bool isRead, isEnding;

    public float Volume
    {
        set
        {
            volume = value;
            wake.Set();
        }
    }

    public void Stop()
    {
        isStopped = true;
        wake.Set();
    }

    /// <summary>Brings the device up to date; false when the sound is over.</summary>
    public bool Feed(SDL_AudioDeviceID device)
    {
        try
        {
            if (isStopped && !isEnding)
                End();
            else if (!isEnding)
            {
                if (stream is null)
                    Open(device);
                SDL_SetAudioStreamGain(stream, volume);
                ReadAhead();
            }
            if (!isRead || SDL_GetAudioStreamAvailable(stream) > 0)
                return true;
        }
        catch (Exception e)
        {
            // A file may be broken in its middle.
            EngineConsole.Exception(e);
        }
        Close();
        return false;
    }

    public void Close()
    {
        SDL_DestroyAudioStream(stream);
        sound.Dispose();
    }

    private void Open(SDL_AudioDeviceID device)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = sound.Channels, freq = sound.Rate };
        stream = SDL_CreateAudioStream(&format, &format);
        ReadAhead();
        SDL_BindAudioStream(device, stream);
    }

    /// <summary>Whoever cuts a wave in its middle hears a click: the next moment of it goes down to silence.</summary>
    private void End()
    {
        (isRead, isEnding) = (true, true);
        if (stream is null)
            return;
        SDL_LockAudioStream(stream);
        SDL_AudioSpec heard;
        SDL_GetAudioStreamFormat(stream, null, &heard);
        var end = new float[(int)(secondsOfEnd * heard.freq) * heard.channels];
        fixed (float* samples = end)
        {
            // They come as the device takes them, as loud as they are by now.
            var count = SDL_GetAudioStreamData(stream, (nint)samples, end.Length * sizeof(float)) / sizeof(float);
            for (var i = 0; i < count; i++)
                end[i] *= 1 - i / (float)count;
            SDL_ClearAudioStream(stream);
            SDL_SetAudioStreamFormat(stream, &heard, null);
            SDL_SetAudioStreamGain(stream, 1);
            SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
            SDL_FlushAudioStream(stream);
        }
        SDL_UnlockAudioStream(stream);
    }

    private void ReadAhead()
    {
        var enough = (int)(secondsAhead * sound.Rate) * sound.Channels * sizeof(float);
        while (!isRead && SDL_GetAudioStreamQueued(stream) < enough)
        {
            var count = sound.Read(part);
            fixed (float* samples = part)
            {
                if (!SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float)))
                    throw new InvalidOperationException($"The sound device takes no more: {SDL_GetError()}");
            }
            isRead = count < part.Length;
            if (isRead)
                SDL_FlushAudioStream(stream);
        }
    }
}

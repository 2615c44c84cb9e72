using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// One sound. The game sets what it wishes, the sound thread reads ahead, and the device's thread takes what it needs. Each
/// portion goes from the last volume to the new one: who changes a wave in its middle, or cuts it off, hears a click.
/// </summary>
internal sealed unsafe class SdlVoice(AudioReader sound, float volume, AutoResetEvent wake) : IAudioVoice
{
    private const float SecondsAhead = 0.25f;

    /// <summary>How many samples of each channel are read at once.</summary>
    private const int Part = 2048;

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    // A device that nobody can open may have many waiting.
    private float[] part = [], portion = [], ahead = [];
    private volatile float volume = volume;
    private float heard = volume / SdlAudio.Headroom;
    private volatile bool isStopped, isRead, isOver;
    private long read, taken, lastWanted = Stopwatch.GetTimestamp();
    private SDL_AudioStream* stream;
    private GCHandle self;

    public float Volume { set => volume = value; }

    /// <summary>What happened while a device stood still would be heard all at once when it goes on. Only music still belongs there.</summary>
    private bool IsLate => !sound.Loops && Stopwatch.GetElapsedTime(Volatile.Read(ref lastWanted)) > patience;

    public void Stop()
    {
        isStopped = true;
        wake.Set();
    }

    /// <summary>Brings the device up to date; false when the sound is over.</summary>
    /// <param name="device">0 while there is none.</param>
    public bool Feed(SDL_AudioDeviceID device)
    {
        try
        {
            if (!IsLate && Go(device))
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
        Leave();
        sound.Dispose();
    }

    /// <summary>The device goes. Another one may go on from here.</summary>
    public void Leave()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
        if (self.IsAllocated)
            self.Free();
    }

    private bool Go(SDL_AudioDeviceID device)
    {
        if (stream is null)
        {
            if (isStopped || device == 0)
                return !isStopped;
            Open(device);
        }
        ReadAhead();
        return !isOver || SDL_GetAudioStreamAvailable(stream) > 0;
    }

    private void Open(SDL_AudioDeviceID device)
    {
        if (ahead.Length == 0)
        {
            (part, portion) = (new float[Part * sound.Channels], new float[Part / 2 * sound.Channels]);
            ahead = new float[Math.Max((int)(SecondsAhead * sound.Rate), 2 * Part) * sound.Channels];
        }
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = sound.Channels, freq = sound.Rate };
        stream = SDL_CreateAudioStream(&format, &format);
        ReadAhead();
        self = GCHandle.Alloc(this);
        SDL_SetAudioStreamGetCallback(stream, &Give, GCHandle.ToIntPtr(self));
        SDL_BindAudioStream(device, stream);
    }

    private void ReadAhead()
    {
        while (!isRead && !isStopped && ahead.Length - (read - Volatile.Read(ref taken)) >= part.Length)
        {
            var count = sound.Read(part);
            for (var i = 0; i < count; i++)
                ahead[(read + i) % ahead.Length] = part[i];
            Volatile.Write(ref read, read + count);
            isRead = count < part.Length;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Give(nint voice, SDL_AudioStream* stream, int bytes, int total) => ((SdlVoice)GCHandle.FromIntPtr(voice).Target!).Give(bytes / sizeof(float));

    private void Give(int wanted)
    {
        Volatile.Write(ref lastWanted, Stopwatch.GetTimestamp());
        while (wanted > 0 && !isOver)
        {
            // In this order: what was read before the end is known to be there.
            var (isLast, isCut) = (isRead, isStopped);
            var count = (int)Math.Min(Math.Min(wanted, portion.Length), Volatile.Read(ref read) - taken);
            var (from, to) = (heard, isCut ? 0 : volume / SdlAudio.Headroom);
            for (var i = 0; i < count; i++)
                portion[i] = ahead[(taken + i) % ahead.Length] * (from + (to - from) * i / count);
            fixed (float* samples = portion)
                SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
            Volatile.Write(ref taken, taken + count);
            (heard, wanted) = (to, wanted - count);
            if (isCut || isLast && taken == read)
            {
                isOver = true;
                SDL_FlushAudioStream(stream);
            }
            else if (count == 0)
            {
                return;
            }
        }
    }
}

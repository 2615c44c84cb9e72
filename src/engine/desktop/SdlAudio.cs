using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Sounds on the system's default device. One thread opens the device and keeps all sounds a little ahead of what is
/// heard, so neither opening nor decoding holds up a frame. Without a device it stays silent, until there is one again.
/// </summary>
public sealed class SdlAudio : IAudioOutput
{
    /// <summary>Up to here the mix stays as it is; what goes beyond is bent to stay below the top.</summary>
    private const float Straight = 0.7f, Top = 0.98f;

    /// <summary>What goes beyond full scale is cut off as the device adds up its sounds, before <see cref="Bend"/> sees it. So they come in quieter.</summary>
    internal const int Headroom = 8;

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1), shortestRest = TimeSpan.FromSeconds(2), longestRest = TimeSpan.FromMinutes(1);

    private readonly ConcurrentQueue<SdlVoice> started = [];
    private readonly AutoResetEvent wake = new(false);
    private readonly Thread thread;
    private readonly Action<string>? tell;
    private volatile float volume = 1;
    private volatile bool isClosing;

    /// <param name="tell">Gets the device's name, or why there is none, on another thread.</param>
    public SdlAudio(Action<string>? tell = null)
    {
        this.tell = tell;
        thread = new Thread(Run) { Name = "Sound", IsBackground = true };
        thread.Start();
    }

    public float Volume
    {
        set
        {
            if (volume == value)
                return;
            volume = value;
            wake.Set();
        }
    }

    public IAudioVoice Play(AudioReader sound, float volume)
    {
        var voice = new SdlVoice(sound, volume, wake);
        started.Enqueue(voice);
        wake.Set();
        return voice;
    }

    public void Dispose()
    {
        isClosing = true;
        wake.Set();
        // A sound server that no longer answers holds the thread for good. It ends with the process then.
        thread.Join(patience);
    }

    private void Run()
    {
        var voices = new List<SdlVoice>();
        var (told, rest) = ("", shortestRest);
        while (!isClosing)
        {
            // Without a sound card, the library for these fills the terminal with complaints; a sound server may still be there.
            if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
                SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio");
            else
                SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            var device = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? Open() : 0;
            var found = device == 0 ? $"There is no sound: {SDL_GetError()}" : $"Sound on {SDL_GetCurrentAudioDriver()}, {SDL_GetAudioDeviceName(device)}";
            if (found != told)
                tell?.Invoke(told = found);
            rest = device != 0 ? shortestRest : rest < longestRest ? rest * 2 : rest;
            Feed(voices, device, rest);
            foreach (var voice in voices)
                voice.Leave();
            if (device != 0)
                SDL_CloseAudioDevice(device);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        foreach (var voice in voices)
            voice.Close();
    }

    private static unsafe SDL_AudioDeviceID Open()
    {
        var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device != 0)
            SDL_SetAudioPostmixCallback(device, &Bend, 0);
        return device;
    }

    /// <summary>Many sounds at once would be cut off at full scale, which crackles.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Bend(nint data, SDL_AudioSpec* format, float* samples, int bytes)
    {
        foreach (ref var sample in new Span<float>(samples, bytes / sizeof(float)))
        {
            sample *= Headroom;
            var beyond = Math.Abs(sample) - Straight;
            if (beyond > 0)
                sample = MathF.CopySign(Straight + (Top - Straight) * MathF.Tanh(beyond / (Top - Straight)), sample);
        }
    }

    /// <summary>Until the device is gone; without one, until it is time to look for another.</summary>
    private void Feed(List<SdlVoice> voices, SDL_AudioDeviceID device, TimeSpan rest)
    {
        var looked = Stopwatch.GetTimestamp();
        while (!isClosing)
        {
            if (device != 0)
                SDL_SetAudioDeviceGain(device, volume);
            while (started.TryDequeue(out var voice))
                voices.Add(voice);
            voices.RemoveAll(voice => !voice.Feed(device));
            if (Stopwatch.GetElapsedTime(looked) > rest)
            {
                if (device == 0 || !HasDevices())
                    return;
                looked = Stopwatch.GetTimestamp();
            }
            wake.WaitOne(device == 0 ? rest : voices.Count > 0 ? TimeSpan.FromMilliseconds(50) : Timeout.InfiniteTimeSpan);
        }
    }

    /// <summary>A sound server that has ended takes them all along. The opened one then goes on for nobody.</summary>
    private static unsafe bool HasDevices()
    {
        int count;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        return count > 0;
    }
}

using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Sounds on the system's default device. One thread opens the device and keeps all sounds a little ahead of what is
/// heard, so neither opening nor decoding holds up a frame. Without a device it stays silent.
/// </summary>
public sealed class SdlAudio : IAudioOutput
{
    /// <summary>Up to here the mix stays as it is; what goes beyond is bent to stay below the top.</summary>
    private const float straight = 0.7f, top = 0.98f;

    /// <summary>What goes beyond full scale is cut off as the device adds up its sounds, before <see cref="Bend"/> sees it. So they come in quieter.</summary>
    internal const int Headroom = 8;

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    private readonly ConcurrentQueue<SdlVoice> started = [];
    private readonly AutoResetEvent wake = new(false);
    private readonly Thread thread;
    private volatile float volume = 1;
    private volatile bool isClosing;

    private readonly Action<string>? tell;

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
        if (thread.IsAlive)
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
        // On a machine without a sound card the card's library fills the terminal with complaints; a sound server may still be there.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            tell?.Invoke($"There is no sound: {SDL_GetError()}");
            return;
        }
        var device = Open();
        tell?.Invoke(device == 0 ? $"There is no sound: {SDL_GetError()}" : $"Sound on {SDL_GetCurrentAudioDriver()}, {SDL_GetAudioDeviceName(device)}");
        if (device != 0)
            Feed(device);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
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
            var beyond = Math.Abs(sample) - straight;
            if (beyond > 0)
                sample = MathF.CopySign(straight + (top - straight) * MathF.Tanh(beyond / (top - straight)), sample);
        }
    }

    private void Feed(SDL_AudioDeviceID device)
    {
        var voices = new List<SdlVoice>();
        while (!isClosing)
        {
            SDL_SetAudioDeviceGain(device, volume);
            while (started.TryDequeue(out var voice))
                voices.Add(voice);
            voices.RemoveAll(voice => !voice.Feed(device));
            wake.WaitOne(voices.Count > 0 ? 50 : Timeout.Infinite);
        }
        foreach (var voice in voices)
            voice.Close();
        SDL_CloseAudioDevice(device);
    }
}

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
    /// <summary>Up to here, the mix is heard as it is.</summary>
    private const float Straight = 0.6f;

    private readonly ConcurrentQueue<SdlVoice> started = [];
    private readonly AutoResetEvent wake = new(false);
    private readonly Thread thread;
    private volatile float volume = 1;
    private volatile bool isClosing;

    public SdlAudio()
    {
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
        thread.Join();
    }

    private void Run()
    {
        // On a machine without a sound card the card's library fills the terminal with complaints; a sound server may still be there.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            EngineConsole.Info($"There is no sound: {SDL_GetError()}");
            return;
        }
        var device = Open();
        if (device == 0)
            EngineConsole.Info($"There is no sound: {SDL_GetError()}");
        else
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

    /// <summary>Many sounds together may be louder than the device can be: they are bent to its limit, since cutting them off crackles.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Bend(nint data, SDL_AudioSpec* format, float* samples, int bytes)
    {
        foreach (ref var sample in new Span<float>(samples, bytes / sizeof(float)))
        {
            var over = MathF.Abs(sample) - Straight;
            if (over > 0)
                sample = MathF.CopySign(1 - (1 - Straight) * MathF.Exp(-over / (1 - Straight)), sample);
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

/*
 * Plays sounds through SDL's "disk" driver, which writes to a file what a device would get, and
 * examines that recording. The constructor sets the driver by hints, which must be in place before
 * an SdlAudio is created; Dispose takes them back. Await watches the file grow, so the tests go by
 * recorded time rather than the clock. Heard turns the file into samples of the left channel, on
 * which the assertions work.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests;

/// <summary>Writes down what a player would hear.</summary>
public sealed class SdlAudioTests : IDisposable
{
    private const int Rate = 44100, Loud = 16000;

    private readonly string recording = Path.GetTempFileName();

    public SdlAudioTests()
    {
        Hint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
        // SDL reads up to a zero byte. Literals with u8 have one behind their end, while GetBytes
        // adds none, so it is appended here.
        Hint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, System.Text.Encoding.UTF8.GetBytes(recording + '\0'));
        // A device that takes its time leaves more of it to a busy machine.
        Hint(SDL_HINT_AUDIO_DISK_TIMESCALE, "2"u8);
    }

    public void Dispose()
    {
        // Hints hold for the whole process and would otherwise reach later tests.
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_TIMESCALE);
        File.Delete(recording);
    }

    [Fact]
    public void Sounds_are_heard_to_their_end_without_a_crack()
    {
        // A hundred whole waves a second: beginning and end are still.
        var clip = new AudioClip([.. Enumerable.Range(0, 2 * Rate).Select(static at => (short)(Loud * Math.Sin(at * Math.Tau * 100 / Rate)))], 1, Rate);
        using (var audio = new SdlAudio())
        {
            // More than a device can give.
            for (var i = 0; i < 3; i++)
                audio.Play(clip.Read(), 1);
            Await(2.2);
            // By now the first three, two seconds long, are over. This one is stopped after about
            // 0.6 of its 2 seconds, in the midst of its waves.
            var cut = audio.Play(clip.Read(), 1);
            Await(2.8);
            cut.Stop();
            Await(3.2);
        }

        var heard = Heard();
        var first = Array.FindIndex(heard, static sample => Math.Abs((int)sample) > Loud / 4);
        // A wave passes zero for a moment only, so silence has to last a twentieth of a second,
        // 2205 samples, to count as the end.
        var quiet = Enumerable.Range(first, heard.Length - first).First(at => heard.Skip(at).Take(Rate / 20).All(static sample => sample == 0));
        Assert.InRange(quiet - first, 1.97 * Rate, 2.1 * Rate);
        // Three at once are bent, not cut off.
        Assert.InRange(heard.Max(static sample => Math.Abs((int)sample)), short.MaxValue * 0.95, short.MaxValue * 0.99);
        Assert.InRange(heard.Skip(quiet).Max(static sample => Math.Abs((int)sample)), Loud * 0.9, Loud * 1.1);
        // One such wave moves by at most 16000 * 2π * 100 / 44100 = 228 between samples, and three
        // by 684. A sound broken off at its height would jump far beyond the limit of 1000, so
        // Stop has to let it fade.
        Assert.InRange(heard.Zip(heard.Skip(1), static (one, next) => Math.Abs(next - one)).Max(), 0, Loud / 16);
    }

    [Fact]
    public void A_device_that_comes_late_takes_up_the_music_but_not_what_is_over()
    {
        AudioClip Tone(int loud) => new([.. Enumerable.Repeat((short)loud, Rate)], 1, Rate);
        Hint(SDL_HINT_AUDIO_DRIVER, "none"u8);
        using (var audio = new SdlAudio())
        {
            var music = Tone(Loud / 4).Read();
            music.Loops = true;
            audio.Play(music, 1);
            audio.Play(Tone(Loud).Read(), 1);
            // The loud tone lasts one second, so it is over before there is a device. Were it
            // still heard, the maximum would lie far above a quarter of Loud.
            Thread.Sleep(TimeSpan.FromSeconds(1.5));
            Hint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
            Await(1.5);
        }
        Assert.InRange(Heard().Max(), Loud * 0.24, Loud * 0.26);
    }

    /// <summary>As old recordings of voices have them.</summary>
    [Fact]
    public void Sounds_with_few_samples_a_second_are_heard()
    {
        using (var audio = new SdlAudio())
        {
            var voice = new AudioClip([.. Enumerable.Repeat((short)Loud, 4000)], 1, 8000).Read();
            // Else it would be over where the device takes long to open.
            voice.Loops = true;
            audio.Play(voice, 1);
            Await(1);
        }
        Assert.InRange(Heard().Max(), Loud * 0.9, Loud * 1.3);
    }

    private static unsafe void Hint(ReadOnlySpan<byte> name, ReadOnlySpan<byte> value)
    {
        fixed (byte* n = name, v = value)
            SDL_SetHintWithPriority(n, v, SDL_HintPriority.SDL_HINT_OVERRIDE);
    }

    /// <summary>
    /// One left sample is one moment, so seconds * Rate is the length to wait for.
    /// </summary>
    private void Await(double seconds) =>
        Assert.True(SpinWait.SpinUntil(() => Heard().Length > seconds * Rate, TimeSpan.FromMinutes(1)), "The device takes nothing");

    /// <summary>Of the left side.</summary>
    private short[] Heard()
    {
        // The device still has the file open for writing, which sharing must allow. A moment takes
        // 4 bytes, two channels of 16 bits; a half-written one at the end is dropped, so 4098
        // bytes count as 4096.
        using var file = new FileStream(recording, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[file.Length / 4 * 4];
        file.ReadExactly(bytes);
        return [.. MemoryMarshal.Cast<byte, short>(bytes).ToArray().Where(static (_, at) => at % 2 == 0)];
    }
}

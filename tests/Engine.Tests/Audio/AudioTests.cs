/*
 * Covers sources, listeners and the decoding of sound files. The tests of AudioSource step a world
 * and compare positions or the log of a Speaker that stands in for the device. Those of AudioClip
 * decode bytes, either embedded in the test assembly or put together by Wav, and read samples
 * through the reader that a clip hands out. Damaged input has to end in an exception: at decoding
 * where the data can't be read at all, or at reading where the damage lies further in.
 */
using System.Buffers.Binary;

namespace Engine.Tests;

public sealed class AudioSourceTests : IDisposable
{
    private readonly World world = new();
    /// <summary>
    /// One second of silence: 100 samples at 100 a second.
    /// </summary>
    private readonly AudioClip second = new(new short[100], channels: 1, rate: 100);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// One object serves as output and as every voice, so a single log shows the order of all
    /// calls.
    /// </summary>
    private sealed class Speaker : IAudioOutput, IAudioVoice
    {
        public readonly List<string> Log = [];
        private float volume;

        float IAudioOutput.Volume { set => volume = value; }
        float IAudioVoice.Volume { set => Log.Add($"volume {value}"); }

        public IAudioVoice Play(AudioReader sound, float volume)
        {
            var left = sound.Loops ? "endless" : $"{sound.Read(new float[1000])} samples";
            Log.Add($"play {left} at {volume}");
            // Each sound gets this same object as its voice, so "stop" in the log does not say
            // which sound was meant; the order has to tell.
            return this;
        }

        public void Stop() => Log.Add("stop");
        public void Dispose() => Log.Add($"closed at {volume}");
    }

    [Fact]
    public void A_sound_takes_its_time_without_a_device()
    {
        var source = new SceneObject("radio").Add<AudioSource>();
        source.Clip = second;
        source.Play();
        world.Step(0.6f);
        Assert.Equal((true, 0.6f), (source.IsPlaying, source.Position));
        source.Pause();
        world.Step(0.6f);
        // A pause keeps the position, and time that passes meanwhile does not count.
        Assert.Equal((false, 0.6f), (source.IsPlaying, source.Position));
        source.Resume();
        world.Step(0.3f);
        Assert.Equal(0.9f, source.Position, 0.001f);
        source.Loop = true;
        world.Step(0.3f);
        Assert.Equal(0.2f, source.Position, 0.001f);
        source.Loop = false;
        world.Step(0.7f);
        // Without the loop, 0.2 + 0.7 = 0.9 is still short of the end at 1.
        Assert.True(source.IsPlaying);
        world.Step(0.2f);
        Assert.Equal((false, 0f), (source.IsPlaying, source.Position));
    }

    [Fact]
    public void The_device_follows_its_sources()
    {
        var speaker = new Speaker();
        world.System<Sounds>().Output = speaker;
        var source = new SceneObject("radio").Add<AudioSource>();
        source.Clip = second;
        source.Volume = 0.5f;
        source.Play();
        source.Position = 0.2f;
        // This plays beside the source's own sound: no "stop" comes before it in the log.
        source.PlayOnce(second, from: 7);
        source.Volume = 2;
        source.Loop = true;
        source.Play();
        source.Owner.Active = false;
        source.Play();
        Assert.Equal(
            ["play 100 samples at 0.5", "stop", "play 80 samples at 0.5", "play 0 samples at 0.5", "volume 1", "stop", "play endless at 1", "stop"],
            speaker.Log);
    }

    [Fact]
    public void The_latest_listener_says_how_loud_it_is()
    {
        var speaker = new Speaker();
        world.System<Sounds>().Output = speaker;
        var first = new SceneObject("ears").Add<AudioListener>();
        var later = new SceneObject("other ears").Add<AudioListener>();
        (first.Volume, later.Volume) = (0.3f, 0.7f);
        // Both are enabled, and the one added last counts. Once it is switched off, the earlier
        // one takes over again.
        Assert.Same(later, world.System<Sounds>().Listener);
        later.Enabled = false;
        world.Step();
        // Closing the world closes the output, which writes the line expected below. Dispose of
        // the test class closes the world once more, so a second call has to do no harm.
        world.Dispose();
        Assert.Equal(["closed at 0.3"], speaker.Log);
    }
}

public sealed class AudioClipTests
{
    [Theory]
    [InlineData(1, 8, new byte[] { 0, 128, 255, 192 })]
    [InlineData(1, 16, new byte[] { 0, 0x80, 0, 0, 0, 0x7F, 0, 0x40 })]
    [InlineData(1, 24, new byte[] { 0, 0, 0x80, 0, 0, 0, 0, 0, 0x7F, 0, 0, 0x40 })]
    [InlineData(3, 32, new byte[] { 0, 0, 0x80, 0xBF, 0, 0, 0, 0, 0, 0, 0x7E, 0x3F, 0, 0, 0, 0x3F })]
    public void Reads_wav_files_of_all_depths(short format, short bits, byte[] data)
    {
        // All four rows hold the same two frames, in integers for format 1 and in floating point
        // for format 3. Eight bits have their silence at 128, so 255 becomes 127 / 128 = 0.992;
        // the deeper formats are signed.
        var clip = AudioClip.Decode(Wav(format, channels: 2, rate: 8000, bits, data));
        Assert.Equal((2, 8000, 2), (clip.Channels, clip.Rate, clip.Frames));
        var samples = new float[5];
        // Five samples are asked for and four exist: a reader at its end returns the number it
        // could give.
        Assert.Equal(4, clip.Read().Read(samples));
        foreach (var (expected, actual) in ((float[])[-1, 0, 0.992f, 0.5f]).Zip(samples))
            Assert.Equal(expected, actual, 0.001f);
    }

    [Theory]
    [InlineData("tick.ogg", 0.12f)]
    [InlineData("drum.mp3", 0.418f)]
    public void Reads_ogg_and_mp3_files(string name, float seconds)
    {
        var clip = AudioClip.Decode(Bytes(name));
        Assert.Equal((2, 44100), (clip.Channels, clip.Rate));
        Assert.Equal(seconds, clip.Length, 0.001f);
        var samples = new float[clip.Frames * 2 + 10];
        // The buffer has room for ten more than the clip holds, so a reader that runs past the
        // stated length is noticed.
        Assert.Equal(clip.Frames * 2, clip.Read().Read(samples));
        // Guards against a decoder that gives the right length but nothing except silence.
        Assert.InRange(samples.Max(), 0.02f, 1);
    }

    /// <summary>Its reader would look for more for ever.</summary>
    [Fact]
    public void A_damaged_sound_comes_to_an_end() => Assert.Throws<InvalidDataException>(() => AudioClip.Decode(Bytes("endless.ogg")));

    /// <summary>It claims to be longer than it is. Whoever starts it has other things to do.</summary>
    [Fact]
    public void A_sound_that_is_damaged_in_its_middle_fails_where_it_is_heard()
    {
        // This line stands outside the assertion, so decoding and starting at ten seconds have to
        // succeed in spite of the damage. The exception may come only from reading.
        var reader = AudioClip.Decode(Bytes("hollow.ogg")).Read(from: 10);
        Assert.ThrowsAny<Exception>(() => reader.Read(new float[100]));
    }

    [Fact]
    public void Long_music_is_decoded_while_it_plays_and_loops_without_a_gap()
    {
        // MP3 data can be strung together: 25 times 0.418 seconds make about 10.45.
        var clip = AudioClip.Decode([.. Enumerable.Repeat(Bytes("drum.mp3"), 25).SelectMany(bytes => bytes)]);
        Assert.InRange(clip.Length, 10, 11);
        var once = new float[clip.Frames * 2];
        Assert.Equal(once.Length, clip.Read().Read(once));

        var reader = clip.Read(from: 10);
        reader.Loops = true;
        // Ten seconds are 441,000 frames at 44,100 a second. What remains after them, times two
        // channels, is what the reader gives before it starts over.
        var tail = (clip.Frames - 441_000) * 2;
        var around = new float[tail + 20_000];
        Assert.Equal(around.Length, reader.Read(around));
        // The samples right behind the tail must equal those of the beginning, so neither silence
        // nor a lost sample may lie at the seam.
        Assert.Equal(once.Take(10_000), around.Skip(tail).Take(10_000));
    }

    /// <summary>
    /// Empty data, and data with a familiar beginning but nothing usable after it, must fail with
    /// the same exception as plain text, not with one about an index or a missing value.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("RIFF....WAVEdata")]
    [InlineData("OggS, but no more than that")]
    [InlineData("no sound at all")]
    public void Unreadable_files_say_so(string text) =>
        Assert.Throws<InvalidDataException>(() => AudioClip.Decode(System.Text.Encoding.UTF8.GetBytes(text)));

    private static byte[] Bytes(string name)
    {
        // An unknown name yields null here, so a file that was not embedded shows up as a null
        // reference in the test.
        using var stream = typeof(AudioClipTests).Assembly.GetManifestResourceStream(name)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>
    /// Builds a file of 12 bytes of head, 12 for the unknown chunk, 24 for "fmt " and 8 before the
    /// samples, which therefore begin at 56. The sizes and rates that a reader can work out itself,
    /// such as the total at 4 and the bytes a second at 40, stay zero, so Decode has to manage
    /// without them.
    /// </summary>
    private static byte[] Wav(short format, short channels, int rate, short bits, byte[] data)
    {
        // An unknown chunk of odd length comes first, as editors write them.
        var file = new byte[12 + 12 + 24 + 8 + data.Length];
        "RIFF"u8.CopyTo(file);
        "WAVELIST"u8.CopyTo(file.AsSpan(8));
        // The chunk states 3 bytes, but chunks begin at even places: 20 + 3 = 23 is padding and
        // "fmt " follows at 24. A reader that leaves out the padding loses its way here.
        file[16] = 3;
        "fmt "u8.CopyTo(file.AsSpan(24));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(28), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(32), format);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), channels);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(36), rate);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(46), bits);
        "data"u8.CopyTo(file.AsSpan(48));
        // This size covers the samples alone, without the eight bytes of the chunk's head.
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(52), data.Length);
        data.CopyTo(file, 56);
        return file;
    }
}

/*
 * Checks what an AudioSource does over time and what it asks of an audio output. The first test
 * has no output set, so a position moves by the world's steps alone. The others put a Speaker in
 * place of the device and compare the lines it logged, in which order matters. The clip has 100
 * samples at a rate of 100, so one sample is a hundredth of a second.
 */
namespace Engine.Tests;

public sealed class AudioSourceTests : IDisposable
{
    private readonly World world = new();
    private readonly AudioClip second = new(new short[100], channels: 1, rate: 100);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Plays the part of the device and of all its voices at once. Both interfaces have a Volume,
    /// hence the explicit forms: a voice's is logged at once, the output's is kept until closing.
    /// </summary>
    private sealed class Speaker : IAudioOutput, IAudioVoice
    {
        public readonly List<string> Log = [];
        private float volume;

        float IAudioOutput.Volume { set => volume = value; }
        float IAudioVoice.Volume { set => Log.Add($"volume {value}"); }

        public IAudioVoice Play(AudioReader sound, float volume)
        {
            // Reading a sound to its end tells how much was left. A looping one has no end and
            // would just fill the buffer.
            var left = sound.Loops ? "endless" : $"{sound.Read(new float[1000])} samples";
            Log.Add($"play {left} at {volume}");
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
        Assert.Equal((false, 0.6f), (source.IsPlaying, source.Position));
        source.Resume();
        world.Step(0.3f);
        Assert.Equal(0.9f, source.Position, 0.001f);
        source.Loop = true;
        world.Step(0.3f);
        // 0.9 + 0.3 = 1.2 passes the end of the one-second clip and goes on at 0.2.
        Assert.Equal(0.2f, source.Position, 0.001f);
        source.Loop = false;
        world.Step(0.7f);
        Assert.True(source.IsPlaying);
        world.Step(0.2f);
        // At 1.1 seconds the sound is over, which also sets the position back to 0.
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
        source.PlayOnce(second, from: 7);
        source.Volume = 2;
        source.Loop = true;
        source.Play();
        source.Owner.Active = false;
        source.Play();
        // Moving to 0.2 starts a new voice with 100 - 20 = 80 samples. A start at 7 seconds lies
        // behind the end and leaves 0. A volume of 2 is held to 1, and playing on an inactive
        // object adds no line.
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
        Assert.Same(later, world.System<Sounds>().Listener);
        later.Enabled = false;
        // The output learns its volume in a step, so without this one the first listener's 0.3
        // would not arrive.
        world.Step();
        world.Dispose();
        Assert.Equal(["closed at 0.3"], speaker.Log);
    }
}

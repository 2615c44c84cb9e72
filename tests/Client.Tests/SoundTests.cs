/*
 * Checks the volumes that AudioManager gives to music and effects, and which sounds the UI starts.
 * Ear stands in for the output and notes the volume each sound starts with; fades are read from
 * the sources instead.
 */
namespace Client.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly Ear ear = new();
    private readonly AudioManager sound;

    public SoundTests()
    {
        game.World.System<Sounds>().Output = ear;
        // Instantiating the prefab is what fills AudioManager.Instance, which is read next.
        game.World.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Audio.prefab")!.Instantiate();
        sound = AudioManager.Instance!;
        game.World.Step();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_lower_preference_and_the_asked_share_make_the_volume()
    {
        game.World.Preferences.Set("TotalVolume", 50);
        game.World.Preferences.Set("MusicVolume", 80);
        sound.SetBGMVolume(80, fadeTime: 0);
        // The lower of 50 and 80, times the asked 80: 0.5 x 0.8 = 0.4. Multiplying both
        // preferences as well would give 0.32.
        Assert.Equal(0.4f, sound.m_BGMSource.Volume, 5);
        sound.SetTotalVolume(50);
        // Now the asked share is 50 too: 0.5 x 0.5 = 0.25.
        Assert.Equal(0.25f, sound.m_BGMSource.Volume, 5);
        sound.SetSEVolume(100, fadeTime: 0);
        Assert.Equal(0.5f, sound.m_EffectSource.Volume, 5);
    }

    [Fact]
    public void Music_that_was_faded_out_comes_back_when_it_is_asked_for()
    {
        const string river = "ambience/river_ferry.ogg";
        sound.PlayBGM(river);
        game.Wait(1);
        var volume = sound.m_BGMSource.Volume;
        sound.StopBGM(0.5f);
        game.Wait(1);
        Assert.Equal((true, 0), (volume > 0, sound.m_BGMSource.Volume));
        sound.PlayBGM(river);
        game.Wait(1);
        // The same clip has to regain its volume, though the fade had left its source at 0.
        Assert.Equal(volume, sound.m_BGMSource.Volume);
    }

    [Fact]
    public void Buttons_and_windows_are_heard()
    {
        UITools.ShowConfirmBox("一");
        Assert.Single(ear.Volumes);
        game.Wait(0.3f);
        game.World.Tap(UIManager.Instance.GetWindow<MessageBox>()!.m_ConfirmButton);
        // One sound comes from the box opening and two more from the single tap.
        Assert.Equal([0.25f, 0.25f, 0.25f], ear.Volumes);
    }

    private sealed class Ear : IAudioOutput, IAudioVoice
    {
        public List<float> Volumes { get; } = [];

        public float Volume { set { } }

        /// <summary>
        /// Disposes of the reader, since nothing here will read it, and serves as the voice of
        /// every sound itself.
        /// </summary>
        public IAudioVoice Play(AudioReader sound, float volume)
        {
            Volumes.Add(volume);
            sound.Dispose();
            return this;
        }

        public void Stop() { }
        public void Dispose() { }
    }
}

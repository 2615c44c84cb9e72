namespace K7.BattleSystem;

/// <summary>The music that is played to battles.</summary>
public sealed class BattleAudioManager : KXSingleton<BattleAudioManager>
{
    private readonly List<string> battleMusics = ["freemusics/rockmusic1.mp3", "freemusics/Aggressive epic ROCK Track.mp3"];

    public List<string> GetBattleMusics() => battleMusics;
}

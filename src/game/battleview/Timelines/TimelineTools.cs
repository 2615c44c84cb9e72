using Corvane.Timeline;
using QinglanValley;

namespace K7.BattleGUI;

public static class TimelineTools
{
    /// <summary>Seconds in which a play that is not to go on gives the body back.</summary>
    private const float AfterAnother = 0.5f;

    /// <summary>
    /// Lets a timeline act on somebody: his body follows its motions, its effects stand beside him. Of tracks with one name
    /// the first counts.
    /// </summary>
    /// <param name="role">The object with his animator.</param>
    public static void Bind(Director director, SceneObject role)
    {
        foreach (var track in director.Timeline?.Tracks.DistinctBy(static track => track.Name) ?? [])
        {
            if (track is AnimationTrack)
                director.Bind(track.Name, role);
            else if (track is AudioTrack)
            {
                var source = role.GetAbove<AudioSource>() ?? role.Add<AudioSource>();
                source.Volume = role.World.Preferences.VolumeOf("EffectVolume");
                director.Bind(track.Name, source.Owner);
            }
            foreach (var effect in (track as MotionControlTrack)?.Clips ?? [])
            {
                director.SetReference(effect.sourceGameObject, role);
                director.SetReference(effect.locateGameObject, role);
            }
        }
    }

    /// <summary>
    /// Plays a timeline on somebody and removes what it needed when it is over. It takes the place of the one before, unless
    /// it runs while the game stands still.
    /// </summary>
    /// <param name="role">Left out, it is the object of his mixer.</param>
    public static TimelordDirector Play(
        TimelordMixer mixer, Timeline timeline, float blendIn, float blendOut, bool isUnscaled = false, SceneObject? role = null)
    {
        var director = new SceneObject(timeline.Name).Add<Director>();
        director.Timeline = timeline;
        Bind(director, role ?? mixer.Owner);
        // It may wait for its turn; what it needs is made now.
        director.Rebuild();
        var timelord = director.Owner.Add<TimelordDirector>();
        (timelord.m_BlendInDuration, timelord.m_BlendOutDuration) = (blendIn, blendOut);
        director.Stopped += stopped =>
        {
            // Another play of the same timeline may have taken its entry.
            if (mixer.Directors.GetValueOrDefault(timeline) == timelord)
                mixer.Directors.Remove(timeline);
            stopped.Owner.Destroy();
        };
        if (isUnscaled)
        {
            director.Clock = DirectorClock.Unscaled;
            timelord.Play(blendIn, blendOut);
            return timelord;
        }
        mixer.Directors.GetValueOrDefault(timeline).Alive()?.Stop(AfterAnother);
        mixer.Directors[timeline] = timelord;
        mixer.Play(timeline, playImmediately: true);
        return timelord;
    }

    /// <summary>Timelines are authored as texts, but none is made of one: there are no lines.</summary>
    public static List<string> TimelineToScript(Timeline timelineAsset) => [];

    /// <summary>Stops everything that somebody plays.</summary>
    public static void StopAll(TimelordMixer mixer)
    {
        foreach (var playing in mixer.Directors.Values.ToArray())
            playing.Alive()?.Stop(AfterAnother);
    }
}

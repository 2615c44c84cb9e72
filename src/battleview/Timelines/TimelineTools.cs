using Corvane.Timeline;

namespace K7.BattleGUI;

public static class TimelineTools
{
    /// <summary>Lets a timeline act on somebody: his body follows its motions, its effects stand beside him. Of tracks with one name the first counts.</summary>
    public static void Bind(Director director, SceneObject role)
    {
        foreach (var track in director.Timeline?.Tracks.DistinctBy(static track => track.Name) ?? [])
        {
            if (track is AnimationTrack or AudioTrack)
                director.Bind(track.Name, role);
            foreach (var effect in (track as MotionControlTrack)?.Clips ?? [])
            {
                director.SetReference(effect.sourceGameObject, role);
                director.SetReference(effect.locateGameObject, role);
            }
        }
    }

    /// <summary>Plays a timeline on somebody, through his mixer, and removes what it needed when it is over.</summary>
    public static TimelordDirector Play(TimelordMixer mixer, Timeline timeline, SceneObject role, float blendIn, float blendOut)
    {
        var director = new SceneObject(timeline.Name).Add<Director>();
        director.Timeline = timeline;
        Bind(director, role);
        var timelord = director.Owner.Add<TimelordDirector>();
        (timelord.m_BlendInDuration, timelord.m_BlendOutDuration) = (blendIn, blendOut);
        director.Stopped += stopped =>
        {
            // Another play of the same timeline may have taken its entry.
            if (mixer.Directors.GetValueOrDefault(timeline) == timelord)
                mixer.Directors.Remove(timeline);
            stopped.Owner.Destroy();
        };
        if (mixer.Directors.GetValueOrDefault(timeline).Alive() is { } before)
            before.Stop(AfterAnother);
        mixer.Directors[timeline] = timelord;
        mixer.Play(timeline, playImmediately: true);
        return timelord;
    }

    /// <summary>Stops everything that somebody plays.</summary>
    public static void StopAll(TimelordMixer mixer)
    {
        foreach (var playing in mixer.Directors.Values.ToArray())
            playing.Alive()?.Stop(AfterAnother);
    }

    /// <summary>Seconds in which a play that is not to go on gives the body back.</summary>
    private const float AfterAnother = 0.5f;
}

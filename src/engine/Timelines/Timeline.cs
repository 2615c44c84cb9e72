namespace Engine;

/// <summary>Things that happen at set times, side by side on tracks. A <see cref="Director"/> plays it.</summary>
public sealed class Timeline : Asset
{
    public List<TimelineTrack> Tracks { get; set; } = [];

    /// <summary>Seconds until the last clip ends.</summary>
    public double Duration
    {
        get
        {
            var last = 0.0;
            foreach (var track in Tracks)
                last = Math.Max(last, track.End);
            return last;
        }
    }
}

/// <summary>A row of a timeline, whose clips act on the object that the director binds to its name.</summary>
public abstract class TimelineTrack
{
    public string Name { get; set; } = "";

    /// <summary>In the order in which they start.</summary>
    public abstract IReadOnlyList<TimelineClip> AllClips { get; }

    /// <summary>When the first clip starts, in seconds.</summary>
    public double Start => AllClips.Count == 0 ? 0 : AllClips[0].Start;

    /// <summary>When the last clip ends.</summary>
    public double End
    {
        get
        {
            var (clips, last) = (AllClips, 0.0);
            for (var i = 0; i < clips.Count; i++)
                last = Math.Max(last, clips[i].End);
            return last;
        }
    }

    public double Duration => End - Start;
}

/// <summary>A track for one kind of clip. Derive from it for clips of the game's own.</summary>
public abstract class TimelineTrack<TClip> : TimelineTrack where TClip : TimelineClip
{
    public List<TClip> Clips { get; set; } = [];

    public override IReadOnlyList<TimelineClip> AllClips => Clips;
}

/// <summary>Something that lasts for a part of a timeline. What it does is up to its <see cref="ClipBehaviour"/>.</summary>
public abstract class TimelineClip
{
    /// <summary>Seconds from the start of the timeline, to the millionth: what begins at 3.3 follows what lasts from 1.1 for 2.2.</summary>
    public double Start { get; set => field = Math.Round(value, 6); }

    /// <summary>Seconds. A clip without duration happens in one moment.</summary>
    public virtual double Duration { get; set; }

    public double End => Math.Round(Start + Duration, 6);

    /// <summary>Made anew for each play. Null for clips that only hold data.</summary>
    protected internal virtual ClipBehaviour? CreateBehaviour(Director director, SceneObject target) => null;
}

/// <summary>
/// One clip in one play of a timeline. However long a frame takes, no clip is passed over: each hears of its beginning and
/// of its end.
/// </summary>
public abstract class ClipBehaviour
{
    public Director Director { get; internal set; } = null!;
    public TimelineClip Clip { get; internal set; } = null!;

    /// <summary>The object that the clip's track is bound to.</summary>
    public SceneObject Target { get; internal set; } = null!;

    /// <summary>The play is being made ready.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>The clip begins, or the timeline goes on within it.</summary>
    protected internal virtual void OnPlay() { }

    /// <summary>Each frame within the clip, with the seconds since its start.</summary>
    protected internal virtual void OnFrame(double time) { }

    /// <summary>The clip is all but over. Set <see cref="Director.Speed"/> to 0 here to hold the whole timeline at this very point.</summary>
    protected internal virtual void OnEnd() { }

    /// <summary>The clip was left, or the timeline paused or stopped within it.</summary>
    protected internal virtual void OnPause() { }

    /// <summary>The play is over.</summary>
    protected internal virtual void OnDestroyed() { }
}

namespace Engine;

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

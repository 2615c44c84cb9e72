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

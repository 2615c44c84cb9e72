namespace Engine;

/// <summary>Things that happen at set times, side by side on tracks. A <see cref="Director"/> plays it.</summary>
public sealed class Timeline : Asset
{
    public List<TimelineTrack> Tracks { get; set; } = [];

    /// <summary>Seconds until the last clip ends.</summary>
    public double Duration => Tracks.Count == 0 ? 0 : Tracks.Max(track => track.End);
}

namespace Engine;

/// <summary>Something that lasts for a part of a timeline. What it does is up to its <see cref="ClipBehaviour"/>.</summary>
public abstract class TimelineClip
{
    /// <summary>Seconds from the start of the timeline.</summary>
    public double Start { get; set; }

    /// <summary>Seconds. A clip without duration happens in one moment.</summary>
    public virtual double Duration { get; set; }

    public double End => Start + Duration;

    /// <summary>Made anew for each play. Null for clips that only hold data.</summary>
    protected internal virtual ClipBehaviour? CreateBehaviour(Director director, SceneObject target) => null;
}

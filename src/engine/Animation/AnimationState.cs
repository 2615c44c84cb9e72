namespace Engine;

/// <summary>Something that plays on an animator: a single clip or a whole controller.</summary>
public abstract class AnimationState
{
    /// <summary>How much it counts, 0 to 1, while it fades in or out.</summary>
    public float Weight { get; internal set; }

    /// <summary>1 is as authored, 0 stands still, below 0 runs backwards.</summary>
    public float Speed { get; set; } = 1;

    internal abstract void Advance(float seconds, Action<ClipEvent>? tell);

    /// <summary>Adds the clips that it shows now, which count <paramref name="weight"/> together.</summary>
    internal abstract void Collect(List<ClipShare> into, float weight);

    /// <summary>Something else plays now, or nobody sees it any more.</summary>
    internal abstract void Interrupt();
}

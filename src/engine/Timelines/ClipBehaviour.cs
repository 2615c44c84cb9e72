namespace Engine;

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

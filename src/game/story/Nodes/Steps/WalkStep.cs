/*
 * Holds the settings of a walk and leaves the walking to a single Walk, which knows this step as
 * its IWalk; derived steps say who goes and to which marker.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody walks to a marker.</summary>
public abstract class WalkStep : BaseItem, IWalk
{
    private readonly Walk walk;

    /// <summary>
    /// A field initializer cannot use "this", hence the constructor. Constructors of derived steps
    /// have not run yet at this point.
    /// </summary>
    protected WalkStep() => walk = new(this);

    public float speed { get; set; } = 2;
    public bool useAnimatorControllerMove { get; set; } = true;
    public AnimationClip? animationClip { get; set; }
    public float animationFadeTime { get; set; } = 0.25f;
    public bool waitUntilFinished { get; set; } = true;
    public bool rotateToMoveTag { get; set; } = true;
    public bool rotateToMoveTagDirection { get; set; } = true;
    public float rotateToMoveTagDuration { get; set; } = 0.5f;

    private protected abstract SceneObject? Who { get; }
    private protected abstract SceneObject? Marker { get; }

    /// <inheritdoc cref="Walk.HasWrongClip"/>
    public bool IsShowErrorAnimationClipLoop() => walk.HasWrongClip;

    public void BackToDefaultAnimation() => walk.Stop();

    /// <summary>
    /// Both are asked for anew at each run.
    /// </summary>
    protected internal override Task DoExecute() => walk.Go(Who, Marker);
}

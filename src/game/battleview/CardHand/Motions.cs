namespace Tools.UI.Card;

/// <summary>
/// Brings one property of a card near its target, a little in each frame. It doesn't stop on its way when the fight holds its
/// breath.
/// </summary>
public abstract class UiMotionBaseCard(IFanlet handler)
{
    private float wait;

    /// <summary>The card has arrived.</summary>
    public event Action? OnFinishMotion;

    public bool IsOperating { get; private set; }
    public Vector3 Target { get; private set; }
    public float Speed { get; private set; }

    /// <summary>A card that is as near as this has arrived.</summary>
    protected virtual float Threshold => 0.01f;

    protected Transform Card { get; } = handler.Transform;

    /// <summary>The share of the way that is left which this frame covers.</summary>
    protected float Share => Math.Clamp(Speed * World.Current.Time.UnscaledDelta, 0, 1);

    /// <summary>A motion that runs already turns to the new target at once; a delay only holds back one that rests.</summary>
    /// <param name="withZ">A card that moves also comes nearer to the viewer, or goes away from him.</param>
    public virtual void Execute(Vector3 vector, float speed, float delay = 0, bool withZ = false)
    {
        (Target, Speed, wait) = (vector, speed, delay);
        IsOperating |= delay <= 0;
    }

    /// <summary>The card stays where it is.</summary>
    public void StopMotion() => (IsOperating, wait) = (false, 0);

    public void Tick()
    {
        if (wait > 0)
        {
            wait -= World.Current.Time.UnscaledDelta;
            IsOperating |= wait <= 0;
        }
        if (!IsOperating)
            return;
        if (!CheckFinalState())
        {
            KeepMotion();
            return;
        }
        OnMotionEnds();
        IsOperating = false;
        OnFinishMotion?.Invoke();
    }

    protected abstract bool CheckFinalState();
    protected abstract void KeepMotion();
    protected abstract void OnMotionEnds();
}

/// <summary>Moves a card over the screen. At rest, how near it lies to the viewer follows from its place among its siblings.</summary>
public sealed class UiMotionMovementCard(IFanlet handler) : UiMotionBaseCard(handler)
{
    private bool withZ;

    private float Depth => (Card.Parent?.Position.z ?? 0) - Card.SiblingIndex * 2 / 3f;

    private Vector3 Goal => withZ ? Target : Target with { z = Card.Position.z };

    public override void Execute(Vector3 vector, float speed, float delay = 0, bool withZ = false)
    {
        this.withZ = withZ;
        base.Execute(vector, speed, delay, withZ);
    }

    protected override bool CheckFinalState() => Vector3.Distance(Card.Position, Goal) <= Threshold;

    protected override void KeepMotion()
    {
        var next = Vector3.Lerp(Card.Position, Goal, Share);
        Card.Position = withZ ? next : next with { z = Depth };
    }

    protected override void OnMotionEnds()
    {
        withZ = false;
        Card.Position = Target with { z = Depth };
    }
}

/// <summary>Turns a card the short way.</summary>
public sealed class UiMotionRotationCard(IFanlet handler) : UiMotionBaseCard(handler)
{
    protected override float Threshold => 0.05f;

    private Quaternion Goal => Quaternion.FromEuler(Target);

    protected override bool CheckFinalState() => Quaternion.Angle(Card.Rotation, Goal) <= Threshold;

    protected override void KeepMotion() => Card.Rotation = Quaternion.RotateTowards(Card.Rotation, Goal, Speed * World.Current.Time.UnscaledDelta);

    protected override void OnMotionEnds() => Card.Euler = Target;
}

public sealed class UiMotionScaleCard(IFanlet handler) : UiMotionBaseCard(handler)
{
    protected override bool CheckFinalState() => Vector3.Distance(Card.LocalScale, Target) <= Threshold;

    protected override void KeepMotion() => Card.LocalScale += (Target - Card.LocalScale) * Share;

    protected override void OnMotionEnds() => Card.LocalScale = Target;
}

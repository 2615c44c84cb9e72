namespace Tools.UI.Card;

/// <summary>
/// Brings one property of a card near its target, a little in each frame. It doesn't stop on its way when the fight holds its
/// breath.
/// </summary>
public abstract class UiMotionBaseCard(Transform card)
{
    private float delay;

    /// <summary>The card has arrived.</summary>
    public event Action? OnFinishMotion;

    public bool IsOperating { get; private set; }
    public Vector3 Target { get; private set; }
    public float Speed { get; private set; }

    protected Transform Card { get; } = card;

    /// <summary>The share of the way that is left which this frame covers.</summary>
    protected float Share => Math.Clamp(Speed * World.Current.Time.UnscaledDelta, 0, 1);

    /// <summary>A motion that runs already turns to the new target at once; a delay only holds back one that rests.</summary>
    public virtual void Execute(Vector3 target, float speed, float after = 0)
    {
        (Target, Speed, delay) = (target, speed, after);
        IsOperating |= after <= 0;
    }

    /// <summary>The card stays where it is.</summary>
    public void StopMotion() => (IsOperating, delay) = (false, 0);

    public void Tick()
    {
        if (delay > 0)
        {
            delay -= World.Current.Time.Delta;
            IsOperating |= delay <= 0;
        }
        if (!IsOperating)
            return;
        if (!IsThere())
        {
            KeepMotion();
            return;
        }
        Arrive();
        IsOperating = false;
        OnFinishMotion?.Invoke();
    }

    protected abstract bool IsThere();
    protected abstract void KeepMotion();
    protected abstract void Arrive();
}

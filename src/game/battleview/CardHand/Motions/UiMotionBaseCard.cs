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

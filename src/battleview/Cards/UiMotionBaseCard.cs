namespace Tools.UI.Card;

/// <summary>Brings one property of a card near its target, a little in each frame.</summary>
public abstract class UiMotionBaseCard(Transform card)
{
    public Action OnFinishMotion { get; set; } = static () => { };
    public bool IsOperating { get; private set; }
    public Vector3 Target { get; private set; }
    public float Speed { get; private set; }

    protected Transform Card { get; } = card;

    /// <summary>The share of the way that is left which this frame covers.</summary>
    protected float Share => Math.Clamp(Speed * World.Current.Time.Delta, 0, 1);

    public void Execute(Vector3 target, float speed)
    {
        (Target, Speed, IsOperating) = (target, speed, true);
    }

    public void StopMotion() => IsOperating = false;

    public void Tick()
    {
        if (!IsOperating)
            return;
        if (!IsThere())
        {
            KeepMotion();
            return;
        }
        Arrive();
        IsOperating = false;
        OnFinishMotion();
    }

    protected abstract bool IsThere();
    protected abstract void KeepMotion();
    protected abstract void Arrive();
}

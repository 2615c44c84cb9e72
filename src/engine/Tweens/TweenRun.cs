namespace Engine;

/// <summary>
/// What a <see cref="Tween"/> refers to. It is used again for other tweens after it has ended, so that starting one
/// allocates nothing: each use is a life of its own.
/// </summary>
internal abstract class TweenRun
{
    private Tweens home = null!;
    private EngineObject? owner;
    private float seconds, passed;
    private bool begun;
    private ulong arrivals;

    internal int Life { get; private set; }
    internal object? Target { get; private set; }
    internal object? Property { get; private set; }

    internal Ease Ease;
    internal float Delay;
    internal bool IsUnscaled, Swings, IsMoving;
    internal Action? Done, GoOn;

    internal void Start(Tweens home, object target, object property, float seconds)
    {
        (this.home, this.seconds) = (home, seconds);
        (Target, Property) = (target, property);
        owner = target as EngineObject ?? (target as Transform)?.Owner;
        (passed, Delay, begun, Ease, IsUnscaled, Swings, IsMoving) = (0, 0, false, default, false, false, false);
    }

    /// <summary>The outcomes of the last 64 lives are known, for those who ask late.</summary>
    internal bool Arrived(int life) => Life - life is >= 1 and <= 64 and var age && (arrivals >> (age - 1) & 1) != 0;

    internal void Advance(GameTime time)
    {
        if (owner is { Destroyed: true })
        {
            End(arrived: false);
            return;
        }
        passed += IsUnscaled ? time.UnscaledDelta : time.Delta;
        if (passed < Delay)
            return;
        BeginOnce();
        var t = seconds > 0 ? (passed - Delay) / seconds : 1;
        if (Swings)
        {
            if (t >= 2)
            {
                t %= 2;
                passed = Delay + t * seconds;
            }
            Show(Ease.At(t <= 1 ? t : 2 - t));
        }
        else if (t < 1)
        {
            Show(Ease.At(t));
        }
        else
        {
            Finish();
        }
    }

    internal void Finish()
    {
        if (owner is not { Destroyed: true })
        {
            BeginOnce();
            Show(1);
        }
        End(arrived: true);
    }

    internal void End(bool arrived)
    {
        if (!arrived)
            Abandon();
        arrivals = arrivals << 1 | (arrived ? 1u : 0u);
        Life++;
        var (done, goOn) = (Done, GoOn);
        (Target, Property, owner, Done, GoOn) = (null, null, null, null, null);
        Return();

        if (goOn is not null)
            home.Waiting.Add(goOn);
        if (arrived)
            EngineConsole.Guard(done);
    }

    /// <summary>Notes where the target is now.</summary>
    protected abstract void Begin();

    /// <summary>Brings the target to a share of the way.</summary>
    protected abstract void Show(float share);

    /// <summary>Called when the run ends on the way.</summary>
    protected virtual void Abandon() { }

    /// <summary>Lets go of everything and waits for its next life.</summary>
    protected abstract void Return();

    private void BeginOnce()
    {
        if (begun)
            return;
        begun = true;
        Begin();
    }
}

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

internal sealed class PropertyTween<TTarget, TValue> : TweenRun where TTarget : class
{
    [ThreadStatic] private static Stack<PropertyTween<TTarget, TValue>>? free;

    private TTarget? target;
    private Func<TTarget, TValue> get = null!;
    private Action<TTarget, TValue> set = null!;
    private TValue from = default!, to = default!;

    internal static PropertyTween<TTarget, TValue> Take(TTarget target, Func<TTarget, TValue> get, Action<TTarget, TValue> set, TValue to)
    {
        var tween = (free ??= []).TryPop(out var used) ? used : new();
        (tween.target, tween.get, tween.set, tween.to) = (target, get, set, to);
        return tween;
    }

    protected override void Begin() => from = get(target!);

    protected override void Show(float share) => set(target!, share == 1 ? to : Mixture<TValue>.Mix(from, to, share));

    protected override void Return()
    {
        (target, get, set) = (null, null!, null!);
        free!.Push(this);
    }
}

/// <summary>Pushes an object about its place, less and less, and leaves it where it would be without.</summary>
internal sealed class ShakeTween : TweenRun
{
    [ThreadStatic] private static Stack<ShakeTween>? free;

    private Transform target = null!;
    private float strength, pushes;
    private int push;
    private float direction;
    private Vector3 from, to, offset, shown;

    internal static ShakeTween Take(Transform target, float strength, float pushes)
    {
        var tween = (free ??= []).TryPop(out var used) ? used : new();
        (tween.target, tween.strength, tween.pushes) = (target, strength, pushes);
        (tween.push, tween.from, tween.to, tween.offset) = (-1, default, default, default);
        return tween;
    }

    protected override void Begin() => direction = Random.Shared.NextSingle() * 360;

    protected override void Show(float share)
    {
        var at = share * pushes;
        while (push < (int)at)
        {
            push++;
            from = to;
            // Each push goes back across the middle, up to a quarter turn aside.
            direction += 135 + Random.Shared.NextSingle() * 90;
            to = Quaternion.AngleAxis(direction, Vector3.Forward) * Vector3.Right * (strength * (1 - share));
        }
        Place(share == 1 ? default : Vector3.Lerp(from, to, at - push));
    }

    protected override void Abandon()
    {
        if (!target.Owner.Destroyed)
            Place(default);
    }

    protected override void Return()
    {
        target = null!;
        free!.Push(this);
    }

    private void Place(Vector3 next)
    {
        var now = target.LocalPosition;
        // Whoever placed it anew meanwhile did so without the push.
        var middle = now.IsNear(shown) ? now - offset : now;
        offset = next;
        shown = middle + next;
        target.LocalPosition = shown;
    }
}

/// <summary>Writes a text letter by letter. The letters stand where they will stay from the first one on.</summary>
internal sealed class TypeTween : TweenRun
{
    [ThreadStatic] private static Stack<TypeTween>? free;

    private Label target = null!;

    internal static TypeTween Take(Label target)
    {
        var tween = (free ??= []).TryPop(out var used) ? used : new();
        tween.target = target;
        return tween;
    }

    protected override void Begin() { }

    protected override void Show(float share) => target.Shown = share == 1 ? int.MaxValue : (int)(share * target.Length);

    /// <summary>Whoever stops it wants the whole text, or sets another one.</summary>
    protected override void Abandon() => target.Shown = int.MaxValue;

    protected override void Return()
    {
        target = null!;
        free!.Push(this);
    }
}

using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A running change: <c>panel.Transform.MoveTo(place, 0.5f).After(0.2f).With(Ease.OutBack);</c>
/// It begins with the next <see cref="Stage.Tweens"/>, replaces an older one of the same property and ends silently when
/// its target is gone. Awaiting it tells whether it arrived: false when it was stopped, replaced or lost its target.
/// </summary>
public readonly struct Tween : IEquatable<Tween>
{
    private readonly TweenRun? run;
    private readonly int life;

    internal Tween(TweenRun run) => (this.run, life) = (run, run.Life);

    /// <summary>
    /// Takes any property of <paramref name="target"/> from what it is to <paramref name="to"/>. Write the two functions as
    /// static lambdas in one place: <paramref name="set"/> is what tells one property from another.
    /// </summary>
    /// <typeparam name="TValue">float, a vector, a rotation or a colour.</typeparam>
    public static Tween To<TTarget, TValue>(
        TTarget target, Func<TTarget, TValue> get, Action<TTarget, TValue> set, TValue to, float seconds)
        where TTarget : class =>
        World.Current.System<Tweens>().Start(PropertyTween<TTarget, TValue>.Take(target, get, set, to), target, set, seconds);

    /// <summary>Hands <paramref name="set"/> all values between two numbers.</summary>
    public static Tween Between(float from, float to, float seconds, Action<float> set) =>
        To(set, _ => from, static (set, value) => set(value), to, seconds);

    /// <summary>Neither arrived nor stopped.</summary>
    public bool IsPlaying => run is not null && run.Life == life;

    /// <summary>Whether the tween went all the way to its end.</summary>
    public bool HasArrived => run is not null && run.Arrived(life);

    /// <summary>Without this it is <see cref="Ease.Out"/>.</summary>
    public Tween With(Ease ease)
    {
        if (IsPlaying)
            run!.Ease = ease;
        return this;
    }

    /// <summary>Waits before it begins; only then it looks where it begins from.</summary>
    public Tween After(float seconds)
    {
        if (IsPlaying)
            run!.Delay = seconds;
        return this;
    }

    /// <summary>Runs in frame time, whatever the game's time scale.</summary>
    public Tween Unscaled()
    {
        if (IsPlaying)
            run!.IsUnscaled = true;
        return this;
    }

    /// <summary>Goes there and back again, until it is stopped.</summary>
    public Tween Swing()
    {
        if (IsPlaying)
            run!.Swings = true;
        return this;
    }

    /// <summary>Changes the place of its target, which layouts leave to it as long as it plays.</summary>
    internal Tween Moving()
    {
        run!.IsMoving = true;
        return this;
    }

    /// <summary>Calls <paramref name="done"/> when it arrives, and only then.</summary>
    public Tween Then(Action done)
    {
        if (IsPlaying)
            run!.Done += done;
        return this;
    }

    /// <summary>Ends it where it is.</summary>
    public void Stop()
    {
        if (IsPlaying)
            run!.End(arrived: false);
    }

    /// <summary>Jumps to its end and does what was to be done then.</summary>
    public void Finish()
    {
        if (IsPlaying)
            run!.Finish();
    }

    public Awaiter GetAwaiter() => new(this);

    public bool Equals(Tween other) => run == other.run && life == other.life;
    public override bool Equals(object? obj) => obj is Tween other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(run, life);
    public static bool operator ==(Tween a, Tween b) => a.Equals(b);
    public static bool operator !=(Tween a, Tween b) => !a.Equals(b);

    /// <summary>Lets the code that awaits go on in the tween stage, after all tweens have moved.</summary>
    public readonly struct Awaiter(Tween tween) : ICriticalNotifyCompletion
    {
        public bool IsCompleted => !tween.IsPlaying;
        public bool GetResult() => tween.HasArrived;
        public void OnCompleted(Action goOn) => tween.run!.GoOn += goOn;
        public void UnsafeOnCompleted(Action goOn) => OnCompleted(goOn);
    }
}

/*
 * Counts battle time down to a callback, once or over and over: each OnUpdate takes dt off Timer,
 * the callback gets the dt of the pass in which the time ran out, and Dispose takes the action out
 * of its BattleObservableHelper.
 */
namespace K7.BattleSystem.Utility;

/// <summary>Something that happens later in a battle.</summary>
public interface IObservableAction : IDisposable
{
    /// <summary>Whether the action goes on while bullet time stops everything else.</summary>
    bool IsUpdateInBulletTime();

    void OnUpdate(float dt);
}

/// <summary>Happens once.</summary>
public sealed class TimerObservableAction(
    BattleObservableHelper observableHelper, float dur, Action<float>? callback, bool isUpdateInBulletTime) : IObservableAction
{
    public float Timer { get; private set; } = dur;
    public float Duration { get; } = dur;

    public bool IsUpdateInBulletTime() => isUpdateInBulletTime;

    public void OnUpdate(float dt)
    {
        Timer -= dt;
        if (Timer > 0 || callback is null)
            return;
        // The action is removed only once the callback has returned.
        callback(dt);
        Dispose();
    }

    public void Dispose() => observableHelper.RemoveAction(this);
}

/// <summary>Happens again and again, until somebody disposes it.</summary>
public sealed class IntervalObservableAction(
    BattleObservableHelper observableHelper, float dur, Action<float>? callback, bool isUpdateInBulletTime) : IObservableAction
{
    public float Timer { get; private set; } = dur;
    public float Duration { get; } = dur;

    public bool IsUpdateInBulletTime() => isUpdateInBulletTime;

    public void OnUpdate(float dt)
    {
        Timer -= dt;
        if (Timer > 0 || callback is null)
            return;
        // The wait starts again in full and what was overshot is dropped: with a duration of 1 and
        // passes of 0.3 it fires at 1.2, then at 2.4.
        Timer = Duration;
        callback(dt);
    }

    public void Dispose() => observableHelper.RemoveAction(this);
}

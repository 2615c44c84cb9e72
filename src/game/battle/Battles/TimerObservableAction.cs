/*
 * Counts dt down from a duration, calls back in the first pass that reaches zero or less, and then
 * removes itself from its helper.
 */
namespace K7.BattleSystem.Utility;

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
        // A duration of 0 therefore fires in the first pass.
        if (Timer > 0 || callback is null)
            return;
        callback(dt);
        Dispose();
    }

    public void Dispose() => observableHelper.RemoveAction(this);
}

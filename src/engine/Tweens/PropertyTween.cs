/*
 * Moves one value of a target through the given get and set; the start is read once, when the run
 * begins, and ended runs are pooled per thread and value type.
 */
namespace Engine;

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

    /// <summary>
    /// At share 1 it sets the exact end, with no rounding from the mix.
    /// </summary>
    protected override void Show(float share) => set(target!, share == 1 ? to : Mixture<TValue>.Mix(from, to, share));

    /// <summary>
    /// Drops the references so that a pooled run keeps no target alive.
    /// </summary>
    protected override void Return()
    {
        (target, get, set) = (null, null!, null!);
        free!.Push(this);
    }
}

namespace KXFrameWork.Common;

/// <summary>A task written as an iterator: each value is the time of its next step, as <see cref="SharedG.LClock"/> counts.</summary>
public sealed class TickedTaskByCoroutine : TickedTaskBase
{
    private readonly ICanBeDirty? canBeDirty;
    private readonly Func<IEnumerator<long>> coroutineFunc;
    private IEnumerator<long>? coroutine;

    public TickedTaskByCoroutine(string name, ICanBeDirty? canBeDirty, Func<IEnumerator<long>> coroutineFunc) : base(name)
    {
        Mini.ThrowNullIf(coroutineFunc, "coroutine 不能为null");
        (this.canBeDirty, this.coroutineFunc) = (canBeDirty, coroutineFunc);
    }

    public override bool Dirty => canBeDirty is { Dirty: true };

    protected override bool OnTickInner(ref long nextLoopTS)
    {
        coroutine ??= coroutineFunc();
        if (!coroutine.MoveNext())
            return false;
        nextLoopTS = coroutine.Current;
        return true;
    }
}

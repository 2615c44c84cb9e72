/*
 * Hands each tick to the delegate given at construction, while the base class handles starting,
 * awaiting and exceptions.
 */
namespace KXFrameWork.Common;

/// <summary>A task that is one function.</summary>
public sealed class WrappedTickedTask : TickedTaskBase
{
    private readonly ICanBeDirty? canBeDirty;
    private readonly TickedTaskOnTickDelegate onTickDelegate;

    public WrappedTickedTask(string name, ICanBeDirty? canBeDirty, TickedTaskOnTickDelegate onTickDelegate) : base(name)
    {
        Mini.ThrowNullIf(onTickDelegate, "onTickDelegate 不能为null");
        (this.canBeDirty, this.onTickDelegate) = (canBeDirty, onTickDelegate);
    }

    /// <summary>
    /// Without a canBeDirty this is false, so only the time set through nextLoopTS makes the task
    /// run.
    /// </summary>
    public override bool Dirty => canBeDirty is { Dirty: true };
    protected override bool OnTickInner(ref long nextLoopTS) => onTickDelegate(ref nextLoopTS);
}

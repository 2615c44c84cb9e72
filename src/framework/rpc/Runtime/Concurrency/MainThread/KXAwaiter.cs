/*
 * An await reads IsCompleted first and hands over its continuation only when that is false, then
 * takes GetResult, which lets the function's exception through.
 */
using System.Runtime.CompilerServices;

namespace KXFrameWork.Interface.IOC;

/// <summary>Any awaiter, as its four functions.</summary>
public readonly struct KXAwaiter(
    Action<Action> onCompletedDe, Action<Action> unsafeOnCompletedDel, Func<bool> isCompletedDel, Action getResultDel)
    : ICriticalNotifyCompletion
{
    /// <summary>
    /// A default value leaves all four functions null, so only one made by the constructor can be
    /// awaited.
    /// </summary>
    public readonly Action<Action> OnCompletedDe = onCompletedDe;
    public readonly Action<Action> UnsafeOnCompletedDel = unsafeOnCompletedDel;
    public readonly Func<bool> IsCompletedDel = isCompletedDel;
    public readonly Action GetResultDel = getResultDel;

    public bool IsCompleted => IsCompletedDel();
    public void GetResult() => GetResultDel();
    public void OnCompleted(Action continuation) => OnCompletedDe(continuation);
    public void UnsafeOnCompleted(Action continuation) => UnsafeOnCompletedDel(continuation);
}

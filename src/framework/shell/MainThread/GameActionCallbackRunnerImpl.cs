/*
 * Passes a callback and its result to KXActionCallMB, which calls it one frame later.
 */
namespace KXFrameWork.Common;

public sealed class GameActionCallbackRunnerImpl
    : SingletonI<GameActionCallbackRunnerImpl, IGameActionCallbackRunner>, IGameActionCallbackRunner
{
    public void Schedule(Action<Dictionary<object, object>> callback, Dictionary<object, object> result) =>
        KXActionCallMB.InvokeCall(callback, result);
}

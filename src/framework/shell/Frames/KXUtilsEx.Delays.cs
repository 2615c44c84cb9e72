using System.Collections;

namespace KXFrameWork.Common;

public static partial class KXUtilsEx
{
    /// <inheritdoc cref="CallWithDelay(Engine.Component, Action, float, bool)"/>
    public static void CallWithDelay(Action? callback, float time, bool realTime) =>
        CallWithDelay(KXActionMB.Instance, callback, time, realTime);

    /// <summary>Calls back after so many seconds of game time or of real time, in the next frame at the earliest; never once the behaviour is gone.</summary>
    public static void CallWithDelay(Engine.Component behaviour, Action? callback, float time, bool realTime)
    {
        if (callback is not null)
            behaviour.StartRoutine(After(time, realTime, static call => call(), callback));
    }

    public static void CallWithDelayEx<T>(Engine.Component behaviour, Action<T> callback, T state, float time) =>
        behaviour.StartRoutine(After(time, false, callback, state));

    private static IEnumerator After<T>(float time, bool realTime, Action<T> callback, T state)
    {
        yield return time <= 0 ? null : realTime ? Wait.Unscaled(time) : Wait.For(time);
        callback(state);
    }
}

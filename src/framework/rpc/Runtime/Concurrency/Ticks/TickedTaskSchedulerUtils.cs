/*
 * Packs state and typed action into one tuple, so that a static lambda can unpack both without
 * captures.
 */
namespace KXFrameWork.Common;

public static class TickedTaskSchedulerUtils
{
    public static void PostEx<T>(this ITickedTaskScheduler scheduler, T state, Action<T> action) =>
        scheduler.Post((state, action), static both =>
        {
            var (state, action) = ((T, Action<T>))both!;
            action(state);
        });
}

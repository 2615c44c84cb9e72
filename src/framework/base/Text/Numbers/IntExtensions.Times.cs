/*
 * Repeats a call for 0, 1, 2 and so on, either in order on the caller's thread or as tasks on the
 * thread pool. Zero or a negative count makes no calls: the sequence raises it to 0, because
 * Enumerable.Range throws on negative counts, and the loop doesn't start.
 */
namespace MLib;

public static partial class IntExtensions
{
    /// <summary>0, 1, 2 and so on, so many numbers.</summary>
    public static IEnumerable<int> TimesG(this int times) => Enumerable.Range(0, Math.Max(times, 0));

    public static void TimesG(this int times, Action<int> actionFn)
    {
        for (var i = 0; i < times; i++)
            actionFn(i);
    }

    public static void TimesG(this int times, Action actionFn) => times.TimesG(_ => actionFn());
    public static void TimesG<T>(this int times, T arg, Action<T> action) => times.TimesG(_ => action(arg));

    /// <summary>
    /// The list is filled before it is returned, so all calls are over by then.
    /// </summary>
    public static List<T> TimesG<T>(this int times, Func<T> actionFn) => [.. times.TimesG().Select(_ => actionFn())];
    public static List<T> TimesG<T>(this int times, Func<int, T> actionFn) => [.. times.TimesG().Select(actionFn)];

    /// <summary>Starts all calls on other threads and doesn't wait for them.</summary>
    public static List<Task> TimesGAsync(this int times, Action<int> actionFn) =>
        [.. times.TimesG().Select(i => Task.Run(() => actionFn(i)))];

    /// <inheritdoc cref="TimesGAsync(int, Action{int})"/>
    public static List<Task> TimesGAsync(this int times, Action actionFn) => times.TimesGAsync(_ => actionFn());
}

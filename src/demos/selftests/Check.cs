using System.Runtime.CompilerServices;

namespace SelfTests;

/// <summary>What self-tests expect. They also run in the game, which has no test library.</summary>
public static class Check
{
    public static void Equal<T>(T? expected, T? actual, [CallerArgumentExpression(nameof(actual))] string what = "") =>
        Mini.Assert(EqualityComparer<T>.Default.Equals(expected, actual), () => $"{what}: 期望[{expected}] 实际[{actual}]");

    public static void Same<T>(IEnumerable<T> expected, IEnumerable<T> actual, [CallerArgumentExpression(nameof(actual))] string what = "") =>
        Mini.Assert(expected.SequenceEqual(actual), () => $"{what}: 期望[{string.Join(',', expected)}] 实际[{string.Join(',', actual)}]");

    public static void True(bool value, [CallerArgumentExpression(nameof(value))] string what = "") => Mini.Assert(value, () => what);
    public static void Null(object? value, [CallerArgumentExpression(nameof(value))] string what = "") => Equal(null, value, what);
}

public static class UnitCheckTools
{
    /// <summary>The work must fail in this way; any other failure goes on to the caller.</summary>
    /// <param name="exceptionValueAssert">Looks closer at what was thrown.</param>
    public static async Task AssertException<T>(Task task, Action<T>? exceptionValueAssert = null) where T : Exception
    {
        try
        {
            await task.ConfigureAwait(false);
        }
        catch (T e)
        {
            exceptionValueAssert?.Invoke(e);
            return;
        }
        throw new AssertException("断言失败，并没有异常[{0}]出现".f(typeof(T).FullName));
    }
}

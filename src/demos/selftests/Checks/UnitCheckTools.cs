namespace SelfTests;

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

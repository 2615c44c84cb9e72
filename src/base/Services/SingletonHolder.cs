namespace KXFrameWork.Common;

/// <summary>
/// Makes the one instance of a class at the first read and puts it into the class's slot. Other threads wait for it; a
/// constructor that asks for its own instance fails instead of seeing half of it.
/// </summary>
internal static class SingletonHolder<T> where T : class, new()
{
    private static readonly Lazy<T> lazy = new(Make);
    [ThreadStatic] private static bool making;

    public static T Instance => lazy.Value;

    /// <summary>Every constructor calls this: only the one that <see cref="Make"/> runs may pass.</summary>
    public static void Admit(string kind)
    {
        if (making)
        {
            making = false;
            return;
        }
        _ = Instance;
        throw new Exception($"程序编写错误，{kind}<{typeof(T)}>只可以通过.Instance来引用。");
    }

    private static T Make()
    {
        making = true;
        try
        {
            var made = New<T>.Make();
            Solo<T>.Bind(made);
            return made;
        }
        finally
        {
            making = false;
        }
    }
}

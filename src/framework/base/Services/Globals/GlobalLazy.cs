namespace KXFrameWork.Common;

/// <summary>One T for the process, made at the first read.</summary>
public static class GlobalLazy<T> where T : class, new()
{
    private static readonly Lazy<T> lazy = new(New<T>.Make);

    public static T I => lazy.Value;
}

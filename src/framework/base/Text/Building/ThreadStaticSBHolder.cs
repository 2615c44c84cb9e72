using System.Text;

namespace MLib;

/// <summary>A builder for each thread and each place in the code, which names itself by a type of its own.</summary>
public static class ThreadStaticSBHolder<T>
{
    [ThreadStatic] private static StringBuilderWrapper? wrapper;

    /// <summary>Empty; it is this place's until it asks again.</summary>
    public static StringBuilder SB
    {
        get
        {
            var sb = (wrapper ??= new()).SB;
            ThreadStaticSBHolderStatus.Used(sb.Length);
            return sb.Clear();
        }
    }

    /// <summary>Goes with its thread, and tells so.</summary>
    private sealed class StringBuilderWrapper
    {
        public readonly StringBuilder SB = new();

        public StringBuilderWrapper() => ThreadStaticSBHolderStatus.NewSB<T>();
        ~StringBuilderWrapper() => ThreadStaticSBHolderStatus.DelSB<T>();
    }
}

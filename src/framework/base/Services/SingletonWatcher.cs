namespace KXFrameWork.Common;

/// <summary>A class makes one of itself in its constructor to allow a single instance for the life of the process.</summary>
public sealed class SingletonWatcher<T>
{
    private static readonly InterlockedFlag created = new();

    public SingletonWatcher()
    {
        if (!created.TrySetFlag())
            throw new Exception($"[{typeof(T)}] 只能创建一次");
    }
}

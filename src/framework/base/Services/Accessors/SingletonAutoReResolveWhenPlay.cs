namespace KXFrameWork.Common;

/// <summary>A service that each session of play looks up once.</summary>
public static class SingletonAutoReResolveWhenPlay<TI> where TI : class
{
    private static IHasInstance<TI>? holder;

    public static TI? I =>
        LazyInitializer.EnsureInitialized(ref holder, static () => SingletonAutoReResolveWhenPlay.Create<TI>(null)).I;
}

public static class SingletonAutoReResolveWhenPlay
{
    /// <param name="tireDownWhenExitEdit">Gets the service between two sessions, before it is let go.</param>
    public static IHasInstance<T> Create<T>(Action<T?>? tireDownWhenExitEdit) where T : class =>
        new SingletonAutoReResolveWhenPlayImp<T>(tireDownWhenExitEdit);
}

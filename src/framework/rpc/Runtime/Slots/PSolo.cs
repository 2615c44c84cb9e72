namespace KXFrameWork.Common;

/// <summary>The services of the context that the program runs with. Plug-ins have their own.</summary>
public static class PSolo
{
    private static readonly Lock making = new();
    private static volatile IContainer? container;

    /// <summary>The container of the running context: none before the dispatcher is booted.</summary>
    public static IContainer Container
    {
        get
        {
            if (container is { } made)
                return made;
            lock (making)
                return container ??= ContainerImpl.CreateContainer(Dorrin.Context.Name);
        }
    }
}

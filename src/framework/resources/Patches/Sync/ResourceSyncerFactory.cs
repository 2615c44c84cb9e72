namespace Corvane.ResourceManager;

public static class ResourceSyncerFactory
{
    /// <summary>Makes the test for a mode, "normal" or one that goes wrong.</summary>
    public static Func<string, IHotPatchSelfTest>? SelfTest { get; set; }

    /// <param name="clock">Tells how long downloads take.</param>
    public static IResourceSyncer CreateNew(TimeProvider? clock = null) => new ResourceSyncer(clock ?? TimeProvider.System);
}

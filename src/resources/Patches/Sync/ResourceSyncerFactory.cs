namespace Corvane.ResourceManager;

public static class ResourceSyncerFactory
{
    /// <summary>Makes the test for a mode, "normal" or one that goes wrong.</summary>
    public static Func<string, IHotPatchSelfTest>? SelfTest { get; set; }

    public static IResourceSyncer CreateNew() => new ResourceSyncer(TimeProvider.System);
}

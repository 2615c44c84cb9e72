/*
 * Triggers the new frame on each update, and when destroyed empties the pool table and zeroes the
 * allocation count.
 */
namespace Corvane.ResourceManager;

/// <summary>All pools hang below it.</summary>
public sealed class RootMB : SingletonMB<RootMB, RootMB>
{
    protected override void OnUpdate() => KXUtilsEx.TriggerNewFrame();

    protected override void OnDestroyed()
    {
        PoolConfig.PrefabPoolDict.Clear();
        ResourceLoader.AllocatedCount = 0;
        base.OnDestroyed();
    }
}

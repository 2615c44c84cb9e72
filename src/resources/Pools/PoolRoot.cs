/*
 * Triggers the new-frame hook on each update and, when destroyed, resets static pool state that
 * would otherwise outlive the object.
 */
namespace Corvane.ResourceManager;

/// <summary>All pools hang below it.</summary>
public sealed class PoolRoot : SingletonMB<PoolRoot, PoolRoot>
{
    protected override void OnUpdate() => KXUtilsEx.TriggerNewFrame();

    protected override void OnDestroyed()
    {
        PoolConfig.PrefabPoolDict.Clear();
        ResourceLoader.AllocatedCount = 0;
        base.OnDestroyed();
    }
}

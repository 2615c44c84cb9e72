namespace Corvane.ResourceManager;

/// <summary>A component that wants to know when its object leaves a pool, and when it comes back.</summary>
public interface ISpawnDespawnReceivable
{
    void OnSpawn();
    void OnDespawn();
}

namespace K7.BattleSystem.Utility;

/// <summary>Something that happens later in a battle.</summary>
public interface IObservableAction : IDisposable
{
    /// <summary>Whether the action goes on while bullet time stops everything else.</summary>
    bool IsUpdateInBulletTime();

    void OnUpdate(float dt);
}

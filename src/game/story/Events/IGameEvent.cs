namespace Scripts.GameMap;

/// <summary>Something on a map that the player can start.</summary>
public interface IGameEvent
{
    void OnTrigger();
    GameEventInteraction GetInteraction();

    /// <summary>Stands on its button.</summary>
    string GetObjectName();
}

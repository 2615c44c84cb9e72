namespace Scripts.GameMap;

/// <param name="IsAutoTrigger">It starts as soon as the player sees it.</param>
public readonly record struct GameEventInteraction(string ButtonText, bool IsAutoTrigger);

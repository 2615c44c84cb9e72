namespace Scripts.GameMap;

/// <summary>Marks somebody whom the player can be.</summary>
public sealed class K7ScenePlayer : Component;

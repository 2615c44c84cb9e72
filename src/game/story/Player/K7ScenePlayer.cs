namespace Scripts.GameMap;

/// <summary>Somebody on a map whom the player can be. His place is saved.</summary>
public sealed class K7ScenePlayer : ScenePlayer;

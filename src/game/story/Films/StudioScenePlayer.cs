namespace ZiruZudidu;

/// <summary>Somebody on a stage whom the player can lead between two films.</summary>
public sealed class StudioScenePlayer : ScenePlayer;

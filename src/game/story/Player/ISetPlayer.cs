namespace Scripts.GameMap;

/// <summary>Follows or steers whoever the player is.</summary>
public interface ISetPlayer
{
    void SetPlayer(K7ScenePlayer? player);
    void UnsetPlayer();
}

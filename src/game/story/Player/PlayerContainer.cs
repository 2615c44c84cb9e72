/*
 * Copies the player's position to playerContainer late in the frame, after the moves made in
 * OnUpdate.
 */
namespace Scripts.GameMap;

/// <summary>Keeps the cameras' base where the player is.</summary>
public sealed class PlayerContainer : Component, ISetPlayer
{
    private Transform? _player;

    public Transform playerContainer = null!;

    public void SetPlayer(K7ScenePlayer? player)
    {
        _player = player?.Transform;
        // Moves the base at once; without a player it stays where it was.
        OnLateUpdate();
    }

    public void UnsetPlayer() => _player = null;

    protected override void OnLateUpdate()
    {
        if (_player?.Owner.IsGone() == false)
            playerContainer.Position = _player.Position;
    }
}

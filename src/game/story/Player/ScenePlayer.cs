namespace Scripts.GameMap;

/// <summary>Marks somebody whom the player can lead: he has a body that walks, and an animator.</summary>
public abstract class ScenePlayer : Component
{
    protected override void OnWake()
    {
        if (Get<HybridMixer>()?.Controller is { Controller: not null } controller)
            controller.KeepStateOnStop = true;
    }
}

/// <summary>Somebody on a map whom the player can be. His place is saved.</summary>
public sealed class K7ScenePlayer : ScenePlayer;

/// <summary>Keeps the cameras' base where the player is.</summary>
public sealed class PlayerContainer : Component, ISetPlayer
{
    private Transform? _player;

    public Transform playerContainer = null!;

    public void SetPlayer(K7ScenePlayer? player)
    {
        _player = player?.Transform;
        OnLateUpdate();
    }

    public void UnsetPlayer() => _player = null;

    protected override void OnLateUpdate()
    {
        if (_player?.Owner.IsGone() == false)
            playerContainer.Position = _player.Position;
    }
}

/// <summary>Follows or steers whoever the player is.</summary>
public interface ISetPlayer
{
    void SetPlayer(K7ScenePlayer? player);
    void UnsetPlayer();
}

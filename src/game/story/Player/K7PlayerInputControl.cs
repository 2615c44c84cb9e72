namespace Scripts.GameMap;

/// <summary>Lets the player lead whomever the map, or a film, says.</summary>
public sealed class K7PlayerInputControl : PlayerControl, ISetPlayer
{
    private CharacterController? body;

    public void SetPlayer(K7ScenePlayer? player)
    {
        if (player is null)
            return;
        body = player.Owner.GetOrAdd<CharacterController>();
        body.Enabled = true;
        Lead(player.Owner);
        // Anew, so that it comes before the other cameras.
        virtualCamera?.Enabled = false;
        virtualCamera?.Enabled = true;
    }

    public void UnsetPlayer()
    {
        LetGo();
        virtualCamera?.Enabled = false;
        body.Alive()?.Enabled = false;
        body = null;
    }
}

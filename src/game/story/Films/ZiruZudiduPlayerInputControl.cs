namespace ZiruZudidu;

/// <summary>Lets the player walk over a stage. Whoever puts it there says whom he leads.</summary>
public sealed class ZiruZudiduPlayerInputControl : PlayerControl
{
    public void SetPlayer(StudioScenePlayer player) => Lead(player.Owner);
}

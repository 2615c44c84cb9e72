namespace Scripts.GameMap;

/// <summary>Another view while the player stands in this zone.</summary>
public sealed class VirtualCameraZoomController : Component
{
    public VirtualCamera cam = null!;

    /// <summary>Whom it waits for; the player, unless it is set.</summary>
    public Collider? player;
    public bool startDisable = true;

    protected override void OnWake()
    {
        if (startDisable)
            cam.Enabled = false;
        var zone = Get<Collider>()!;
        zone.Entered += other => Switch(other, true);
        zone.Left += other => Switch(other, false);
    }

    protected override void OnEnabled() => player ??= Scenes.First<K7ScenePlayer>()?.Get<Collider>();

    private void Switch(Collider other, bool isIn)
    {
        if (other == player)
            cam.Enabled = isIn;
    }
}

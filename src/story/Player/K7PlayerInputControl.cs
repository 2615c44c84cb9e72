namespace Scripts.GameMap;

/// <summary>Leads the player over a map.</summary>
public sealed class K7PlayerInputControl : Component, ISetPlayer
{
    private K7ScenePlayer? player;

    public bool Controlable { get; set; } = true;

    /// <summary>A plain switch: the last call counts.</summary>
    public void SetControlable(bool controlable) => Controlable = controlable;

    public void SetPlayer(K7ScenePlayer? player) => this.player = player;

    public void UnsetPlayer() => player = null;
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>How fast the player walks from now on, in units a second.</summary>
public sealed class K7NodeSetPlayerSpeed : K7SimpleNode
{
    public float m_Speed = 6;

    protected internal override async Task DoExecute()
    {
        K7PlayerInputControl? control = null;
        // The control comes a little later than the map. With the map, the wait ends too.
        var scene = World.Current.Scenes.Active;
        await Frame.Until(() => (control = World.Current.Scenes.First<K7PlayerInputControl>()) is not null || !scene.IsLoaded);
        control?.speed = m_Speed;
    }
}

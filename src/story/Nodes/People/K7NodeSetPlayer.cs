namespace Scripts.GameMap.EventsGraph;

/// <summary>From now on the player is somebody whom another node gives; what is stored here doesn't count.</summary>
public sealed class K7NodeSetPlayer : PlayerStep
{
    [InPort] public K7ScenePlayer? m_Player;

    private protected override K7ScenePlayer? Player => GetInputValue<K7ScenePlayer>(nameof(m_Player));
}

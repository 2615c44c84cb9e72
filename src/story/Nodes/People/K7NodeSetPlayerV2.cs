/*
 * Supplies the player step with the K7ScenePlayer of the bound object, or null without an object.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeSetPlayerV2 : PlayerStep
{
    public SceneBindingOption m_Player = new();

    private protected override K7ScenePlayer? Player => m_Player.TheFinalObj()?.Get<K7ScenePlayer>();
}

/*
 * Supplies the turning step with the one who turns and the target, both resolved from their
 * options at each access.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeTurnTo : TurnStep
{
    public SceneBindingOption character = new();
    public SceneBindingOption lookAt = new();

    private protected override SceneObject? Who => character.TheFinalObj();
    private protected override SceneObject? Target => lookAt.TheFinalObj();
}

/*
 * Supplies the walking step with walker and marker, each resolved from its option when asked for.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeMoveV2 : WalkStep
{
    public SceneBindingOption obj = new();
    public SceneBindingOption moveTo = new();

    private protected override SceneObject? Who => obj.TheFinalObj();
    private protected override SceneObject? Marker => moveTo.TheFinalObj();
}

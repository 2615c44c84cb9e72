/*
 * Supplies the walking step with the owners of two transforms taken from its ports; a missing
 * transform gives a null owner.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeMove : WalkStep
{
    [InPort] public Transform? obj;
    [InPort] public Transform? moveTo;

    private protected override SceneObject? Who => GetInputValue(nameof(obj), obj)?.Owner;
    private protected override SceneObject? Marker => GetInputValue(nameof(moveTo), moveTo)?.Owner;
}

/*
 * Supplies the taking step with the bone's object, resolved from its option.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeDestroyRoleWidgetV2 : TakeStep
{
    public SceneBindingOption m_BindBone = new();

    private protected override SceneObject? Bone => m_BindBone.TheFinalObj();
}

/*
 * Supplies the taking step with the owner of the bone from its port.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeDestroyRoleWidget : TakeStep
{
    [InPort] public Transform? m_BindBone;

    private protected override SceneObject? Bone => GetInputValue(nameof(m_BindBone), m_BindBone)?.Owner;
}

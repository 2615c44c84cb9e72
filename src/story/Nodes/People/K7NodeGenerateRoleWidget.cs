/*
 * Supplies the giving step with the bone's transform itself, not its owner.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeGenerateRoleWidget : GiveStep
{
    [InPort] public Transform? m_BindBone;

    private protected override Transform? Bone => GetInputValue(nameof(m_BindBone), m_BindBone);
}

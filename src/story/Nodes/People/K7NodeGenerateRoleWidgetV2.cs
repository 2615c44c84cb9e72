/*
 * Supplies the giving step with the bone's transform, and throws when the option resolves to
 * nothing.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeGenerateRoleWidgetV2 : GiveStep
{
    public SceneBindingOption m_BindBone = new();

    private protected override Transform Bone => m_BindBone.TheFinalObj().OrThrow($"{m_BindBone} to hang it on").Transform;
}

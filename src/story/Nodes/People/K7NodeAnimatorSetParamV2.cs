/*
 * Supplies the animator step with the Animator of the bound object, or null without an object.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimatorSetParamV2 : AnimatorStep
{
    public SceneBindingOption m_Animator = new();

    private protected override Animator? Animator => m_Animator.TheFinalObj()?.Get<Animator>();
}

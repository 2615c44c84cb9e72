/*
 * Supplies the animator step with the animator that comes from its port.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimatorSetParam : AnimatorStep
{
    [InPort] public Animator? m_Animator;

    private protected override Animator? Animator => GetInputValue(nameof(m_Animator), m_Animator);
}

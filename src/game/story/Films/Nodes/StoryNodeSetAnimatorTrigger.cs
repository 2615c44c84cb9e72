/*
 * Passes ValidCheck, ContainsValue and DoExecute to m_PlayAnimationInner through Work, which
 * StoryWorkNode reads.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StorySetAnimatorTriggerInner"/>
public sealed class StoryNodeSetAnimatorTrigger : StoryWorkNode
{
    public StorySetAnimatorTriggerInner m_PlayAnimationInner = new();

    private protected override IStoryNodeInner Work => m_PlayAnimationInner;
}

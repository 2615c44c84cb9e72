/*
 * Lets StoryWorkNode check, search and run m_PlayAnimationInner, and goes on when its task ends.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryPlayAnimationLoopInner"/>
public sealed class StoryNodePlayAnimationLoop : StoryWorkNode
{
    public StoryPlayAnimationLoopInner m_PlayAnimationInner = new();

    private protected override IStoryNodeInner Work => m_PlayAnimationInner;
}

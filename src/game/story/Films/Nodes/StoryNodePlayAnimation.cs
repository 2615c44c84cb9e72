/*
 * Runs m_PlayAnimationInner as its step; should it throw, Execute logs it and takes m_Next.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryPlayAnimationInner"/>
public sealed class StoryNodePlayAnimation : StoryWorkNode
{
    public StoryPlayAnimationInner m_PlayAnimationInner = new();

    private protected override IStoryNodeInner Work => m_PlayAnimationInner;
}

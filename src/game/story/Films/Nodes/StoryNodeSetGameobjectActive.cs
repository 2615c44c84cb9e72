/*
 * Gives m_Inner to StoryWorkNode as Work, so a failure there still leads to m_Next.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeSetGameobjectActiveInner"/>
public sealed class StoryNodeSetGameobjectActive : StoryWorkNode
{
    public StoryNodeSetGameobjectActiveInner m_Inner = new();

    private protected override IStoryNodeInner Work => m_Inner;
}

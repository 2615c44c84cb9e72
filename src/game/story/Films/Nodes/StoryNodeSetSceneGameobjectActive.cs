/*
 * Exposes m_Inner as Work, to which StoryWorkNode sends checks, searches and execution.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeSetSceneGameobjectActiveInner"/>
public sealed class StoryNodeSetSceneGameobjectActive : StoryWorkNode
{
    public StoryNodeSetSceneGameobjectActiveInner m_Inner = new();

    private protected override IStoryNodeInner Work => m_Inner;
}

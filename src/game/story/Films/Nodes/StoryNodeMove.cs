/*
 * Runs m_MoveNodeInfo as its step; the film goes on once that task ends.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeMoveInner"/>
public sealed class StoryNodeMove : StoryWorkNode
{
    public StoryNodeMoveInner m_MoveNodeInfo = new();

    private protected override IStoryNodeInner Work => m_MoveNodeInfo;
}

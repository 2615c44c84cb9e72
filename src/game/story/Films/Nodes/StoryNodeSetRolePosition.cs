/*
 * Does m_MoveNodeInfo's work as one step and goes on when its task completes.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeSetRolePositionInner"/>
public sealed class StoryNodeSetRolePosition : StoryWorkNode
{
    public StoryNodeSetRolePositionInner m_MoveNodeInfo = new();

    private protected override IStoryNodeInner Work => m_MoveNodeInfo;
}

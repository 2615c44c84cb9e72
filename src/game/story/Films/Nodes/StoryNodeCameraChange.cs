/*
 * Runs inner as one step; an empty role key fails its ValidCheck.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeCameraChangeInner"/>
public sealed class StoryNodeCameraChange : StoryWorkNode
{
    public StoryNodeCameraChangeInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

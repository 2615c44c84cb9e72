/*
 * Runs inner as one step; a missing camera object ends it quietly.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeActiveCineCameraInner"/>
public sealed class StoryNodeActiveCineCamera : StoryWorkNode
{
    public StoryNodeActiveCineCameraInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

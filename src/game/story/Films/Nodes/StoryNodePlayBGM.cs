/*
 * Starts inner's music and goes on without waiting for the fade.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="NodePlayBGMInner"/>
public sealed class StoryNodePlayBGM : StoryWorkNode
{
    public NodePlayBGMInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

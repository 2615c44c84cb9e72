/*
 * Forwards checks, searches and execution to inner, whose exceptions Execute logs.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryIKLookAtInner"/>
public sealed class StoryNodeIKLookAt : StoryWorkNode
{
    public StoryIKLookAtInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

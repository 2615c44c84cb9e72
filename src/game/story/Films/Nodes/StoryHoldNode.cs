/*
 * Makes the pause, which group items can run too, a step by itself.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryHoldNodeInner"/>
public sealed class StoryHoldNode : StoryWorkNode
{
    public StoryHoldNodeInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

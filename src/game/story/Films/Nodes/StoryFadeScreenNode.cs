/*
 * Lets a film use the screen fade as a step by itself.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryFadeScreenNodeInner"/>
public sealed class StoryFadeScreenNode : StoryWorkNode
{
    public StoryFadeScreenNodeInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

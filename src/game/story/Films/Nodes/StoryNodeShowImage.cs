/*
 * Runs inner as one step, which does not wait for the fade.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryNodeShowImageInner"/>
public sealed class StoryNodeShowImage : StoryWorkNode
{
    public StoryNodeShowImageInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

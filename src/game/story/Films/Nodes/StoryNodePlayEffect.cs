/*
 * Starts inner's sound and goes on at m_Next without awaiting its end.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="NodePlayEffectInner"/>
public sealed class StoryNodePlayEffect : StoryWorkNode
{
    public NodePlayEffectInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

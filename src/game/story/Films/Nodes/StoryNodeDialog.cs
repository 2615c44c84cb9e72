/*
 * Runs inner as one step; without a dialog window nothing is said.
 */
namespace ZiruZudidu;

/// <inheritdoc cref="StoryDialogInner"/>
public sealed class StoryNodeDialog : StoryWorkNode
{
    public StoryDialogInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

/*
 * Gives a work item of an in-order group its warning text.
 */
namespace ZiruZudidu.Scripts.StoryNodes;

/// <inheritdoc/>
public sealed class InOrderItem : StoryWorkItem
{
    private protected override string ChangedToSame => "OnNodeChanged异常";
}

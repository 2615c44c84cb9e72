/*
 * Gives a work item of a parallel group its warning text.
 */
namespace ZiruZudidu.Scripts.StoryNodes;

/// <inheritdoc/>
public sealed class ParallelItem : StoryWorkItem
{
    private protected override string ChangedToSame => "并行执行异节点类型异常改变";
}

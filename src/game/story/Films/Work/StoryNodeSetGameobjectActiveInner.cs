/*
 * Looks up the role by its binding key and sets whether it is active; the task is finished on
 * return.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>Shows or hides one of the cast.</summary>
[StoryInnerNode("设置角色物体显示隐藏")]
public sealed class StoryNodeSetGameobjectActiveInner : IStoryNodeInner
{
    public StoryConfigOption option = new();
    public bool active;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        ZiruZudiduManager.Instance.GetRoleObject(option.m_BindingKey).Active = active;
        return Task.CompletedTask;
    }
}

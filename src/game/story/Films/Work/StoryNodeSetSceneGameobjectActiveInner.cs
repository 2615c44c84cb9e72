/*
 * Looks up the bound object and sets whether it is active; OrThrow gets the group and key to name
 * a binding that finds nothing.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>Shows or hides something on the stage.</summary>
[StoryInnerNode("设置场景物体显示隐藏")]
public sealed class StoryNodeSetSceneGameobjectActiveInner : IStoryNodeInner
{
    public StudioSceneBindingOption option = new();
    public bool active;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        option.GetGameObject().OrThrow($"{option.m_Group}/{option.m_BindingKey} to show or hide").Active = active;
        return Task.CompletedTask;
    }
}

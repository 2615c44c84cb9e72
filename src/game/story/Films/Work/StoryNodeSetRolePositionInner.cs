using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>Puts one of the cast on a marker, looking the way it looks.</summary>
[StoryInnerNode("设置角色位置")]
public sealed class StoryNodeSetRolePositionInner : IStoryNodeInner
{
    public StoryConfigOption roleKey = new();
    public StudioSceneBindingOption moveTo = new();

    /// <summary>He waits there unseen.</summary>
    public bool hideRole;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        var role = ZiruZudiduManager.Instance.GetRoleObject(roleKey.m_BindingKey);
        Staging.Place(role, moveTo.GetGameObject());
        role.Active = !hideRole;
        return Task.CompletedTask;
    }
}

/*
 * Makes sure that the role has a K7IKCharacter, gives it a target or cancels the one it has, and
 * is done at once.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>One of the cast looks at something without turning round.</summary>
[StoryInnerNode("IK看向")]
public sealed class StoryIKLookAtInner : IStoryNodeInner
{
    public StoryConfigOption role = new();
    public Vector3 offset = K7IKCharacter.EyeHeight;
    public bool cancelLookAt;
    public StudioSceneBindingOption lookAt = new();

    public bool ValidCheck() => !string.IsNullOrEmpty(role?.m_BindingKey);

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        var character = ZiruZudiduManager.Instance.GetRoleObject(role.m_BindingKey).GetOrAdd<K7IKCharacter>();
        // A binding that finds nothing gives SetLookAt null.
        if (cancelLookAt)
            character.CancelLookAt();
        else
            character.SetLookAt(lookAt.GetGameObject()?.Transform);
        // Set on both paths, so cancelling replaces the offset too.
        character.offset = offset;
        return Task.CompletedTask;
    }
}

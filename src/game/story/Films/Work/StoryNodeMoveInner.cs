/*
 * Sends a role to a marker by way of a Walk that is built on this object. DoExecute shows the
 * role, sees to its resting clip and its walking clip, and returns the task of Walk.Go. Stopping
 * and the check of the clip go to the same Walk.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>One of the cast walks to a marker.</summary>
[StoryInnerNode("移动")]
public sealed class StoryNodeMoveInner : IStoryNodeInner, IWalk
{
    private const string WalkClip = "移动";

    private readonly Walk walk;

    /// <summary>
    /// The Walk takes this object, which a field initializer can't refer to.
    /// </summary>
    public StoryNodeMoveInner() => walk = new(this);

    public StoryConfigOption roleKey { get; set; } = new();
    public StudioSceneBindingOption moveTo { get; set; } = new();
    public float speed { get; set; } = 2;
    public bool useAnimatorControllerMove { get; set; }

    /// <summary>Without one it is what the role's configuration calls walking.</summary>
    public AnimationClip? animationClip { get; set; }
    public float animationFadeTime { get; set; } = 0.25f;
    public bool waitUntilFinished { get; set; } = true;
    public bool rotateToMoveTag { get; set; } = true;
    public bool rotateToMoveTagDirection { get; set; } = true;
    public float rotateToMoveTagDuration { get; set; } = 0.5f;

    /// <summary>
    /// Looked up at each read, so it follows a change of roleKey.
    /// </summary>
    public RoleConfigAsset? roleConfigAsset => ZiruZudiduManager.Instance.GetRoleSetting(roleKey.m_BindingKey);

    /// <summary>For authors to choose from.</summary>
    public List<(string Name, AnimationClip? Clip)> GetAnimators() => AnimationConfig.ListOf(roleKey);

    /// <inheritdoc cref="Walk.HasWrongClip"/>
    public bool IsShowErrorAnimationClipLoop() => walk.HasWrongClip;

    public void BackToDefaultAnimation() => walk.Stop();

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        // At speed 0 neither role nor marker is looked up, and the role is neither shown nor given
        // clips.
        if (speed == 0)
            return walk.Go(null, null);
        var role = ZiruZudiduManager.Instance.GetRoleObject(roleKey.m_BindingKey);
        role.Active = true;
        var mixer = role.GetOrAdd<HybridMixer>();
        // There he rests, whatever he did before.
        mixer.DefaultClip = roleConfigAsset?.GetDefaultAnimation() ?? mixer.DefaultClip;
        // A clip chosen by the author wins. Otherwise the one found under WalkClip is stored in
        // the property, so later runs of this node use it without another lookup.
        if ((animationClip ??= roleConfigAsset?.GetAnimation(WalkClip)) is null)
            Mini.Error(roleKey.m_BindingKey + "没有设置移动动作");
        return walk.Go(role, moveTo.GetGameObject());
    }
}

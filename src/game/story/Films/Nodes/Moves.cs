/*
 * Moves the cast and shows, hides or creates things on the stage, as steps of a film. Except for
 * the new model, each piece of work is an IStoryNodeInner that a group item can run, and a
 * StoryWorkNode next to it hands it out through Work so that it can also be a step by itself.
 * Roles are found by key in ZiruZudiduManager, so LoadStoryConfig must have run first; markers and
 * other things come from a StudioSceneBindingOption. Apart from the walk, whose task comes from
 * Walk, the work is done when DoExecute returns.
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
    /// A field initializer can't use this, so walk is made here. The initial values of the
    /// properties are already set by then.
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
    /// Looked up anew at each read, so it follows the cast that is loaded now. It is null when no
    /// cast is loaded or none of it has this name.
    /// </summary>
    public RoleConfigAsset? roleConfigAsset => ZiruZudiduManager.Instance.GetRoleSetting(roleKey.m_BindingKey);

    /// <summary>For authors to choose from.</summary>
    public List<(string Name, AnimationClip? Clip)> GetAnimators() => AnimationConfig.ListOf(roleKey);

    /// <inheritdoc cref="Walk.HasWrongClip"/>
    public bool IsShowErrorAnimationClipLoop() => walk.HasWrongClip;

    public void BackToDefaultAnimation() => walk.Stop();

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        // Comes before the role is looked up: at speed 0 an unknown key doesn't throw here, and
        // the role is neither shown nor given another default clip.
        if (speed == 0)
            return walk.Go(null, null);
        var role = ZiruZudiduManager.Instance.GetRoleObject(roleKey.m_BindingKey);
        role.Active = true;
        var mixer = role.GetOrAdd<HybridMixer>();
        // There he rests, whatever he did before.
        mixer.DefaultClip = roleConfigAsset?.GetDefaultAnimation() ?? mixer.DefaultClip;
        // The clip that is found is kept in animationClip, so a later run of this same work uses
        // it again without asking the configuration.
        if ((animationClip ??= roleConfigAsset?.GetAnimation(WalkClip)) is null)
            Mini.Error(roleKey.m_BindingKey + "没有设置移动动作");
        return walk.Go(role, moveTo.GetGameObject());
    }
}

/// <inheritdoc cref="StoryNodeMoveInner"/>
public sealed class StoryNodeMove : StoryWorkNode
{
    public StoryNodeMoveInner m_MoveNodeInfo = new();

    private protected override IStoryNodeInner Work => m_MoveNodeInfo;
}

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
        // The move comes before the change of Active, so a role that was hidden is already on the
        // marker when he appears.
        Staging.Place(role, moveTo.GetGameObject());
        role.Active = !hideRole;
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="StoryNodeSetRolePositionInner"/>
public sealed class StoryNodeSetRolePosition : StoryWorkNode
{
    public StoryNodeSetRolePositionInner m_MoveNodeInfo = new();

    private protected override IStoryNodeInner Work => m_MoveNodeInfo;
}

/// <summary>Shows or hides one of the cast.</summary>
[StoryInnerNode("设置角色物体显示隐藏")]
public sealed class StoryNodeSetGameobjectActiveInner : IStoryNodeInner
{
    public StoryConfigOption option = new();
    public bool active;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        // GetRoleObject throws for a key that isn't in the cast or whose object is gone, so hiding
        // needs a loaded role just as showing does.
        ZiruZudiduManager.Instance.GetRoleObject(option.m_BindingKey).Active = active;
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="StoryNodeSetGameobjectActiveInner"/>
public sealed class StoryNodeSetGameobjectActive : StoryWorkNode
{
    public StoryNodeSetGameobjectActiveInner m_Inner = new();

    private protected override IStoryNodeInner Work => m_Inner;
}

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

/// <inheritdoc cref="StoryNodeSetSceneGameobjectActiveInner"/>
public sealed class StoryNodeSetSceneGameobjectActive : StoryWorkNode
{
    public StoryNodeSetSceneGameobjectActiveInner m_Inner = new();

    private protected override IStoryNodeInner Work => m_Inner;
}

/// <summary>Puts a new thing on a marker of the stage.</summary>
public sealed class StoryNodeGenerateModel : StorySimpleNode
{
    public StudioSceneBindingOption m_Obj = new();
    public SceneObject? m_Model;

    public override bool ValidCheck() => m_Obj is not null;

    protected internal override Task DoExecute(CancellationTokenSource cancelToken)
    {
        // Marker and model are both checked before anything is made. The new thing takes the
        // marker's position and rotation but isn't entered in the cast, so GetRoleObject can't
        // find it, and each run makes one more.
        var marker = m_Obj.GetGameObject().OrThrow("where to put it").Transform;
        m_Model.OrThrow("what to put there").Instantiate(marker.Position, marker.Rotation);
        return Task.CompletedTask;
    }
}

using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>One of the cast plays a clip once.</summary>
[StoryInnerNode("播放单次动作")]
public sealed class StoryPlayAnimationInner : RoleClipWork, IStoryNodeInner
{
    /// <summary>Not one of the cast plays it, but somebody who was made on a map: a child of something there, called like his template.</summary>
    public bool m_IsDynamicMixer;
    public SceneBindingOption m_DynamicMixerParent = new();
    public SceneObject? m_DynamicMixerPrefab;

    /// <summary>The film goes on when the clip has ended.</summary>
    public bool m_WaitUntilFinished;

    private protected override bool ShouldLoop => false;

    public async Task DoExecute(CancellationTokenSource cancelToken)
    {
        var playing = played.PlayOnce(ShowMixer(), m_Clip, m_FadeTime);
        if (m_WaitUntilFinished)
            await playing;
        else
            playing.Forget();
    }

    private protected override HybridMixer GetMixer() =>
        m_IsDynamicMixer ? Staging.MixerOf(m_DynamicMixerParent.TheFinalObj(), m_DynamicMixerPrefab) : base.GetMixer();
}

/// <inheritdoc cref="StoryPlayAnimationInner"/>
public sealed class StoryNodePlayAnimation : StoryWorkNode
{
    public StoryPlayAnimationInner m_PlayAnimationInner = new();

    private protected override IStoryNodeInner Work => m_PlayAnimationInner;
}

/// <summary>One of the cast plays a clip on and on, until he does something else.</summary>
[StoryInnerNode("播放循环动作")]
public sealed class StoryPlayAnimationLoopInner : RoleClipWork, IStoryNodeInner
{
    /// <summary>From now on it is what he does by himself.</summary>
    public bool m_IsOverride;

    private protected override bool ShouldLoop => true;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        played.PlayOn(ShowMixer(), m_Clip, m_FadeTime, m_IsOverride);
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="StoryPlayAnimationLoopInner"/>
public sealed class StoryNodePlayAnimationLoop : StoryWorkNode
{
    public StoryPlayAnimationLoopInner m_PlayAnimationInner = new();

    private protected override IStoryNodeInner Work => m_PlayAnimationInner;
}

/// <summary>One of the cast plays a clip.</summary>
public abstract class RoleClipWork
{
    private protected readonly PlayedClip played = new();

    public StoryConfigOption m_HybridMixer = new();
    public AnimationClip? m_Clip;

    /// <summary>Seconds of a whole fade, up to 2.</summary>
    public float m_FadeTime = 0.25f;

    private protected abstract bool ShouldLoop { get; }

    /// <summary>For authors to choose from.</summary>
    public List<(string Name, AnimationClip? Clip)> GetAnimators() => AnimationConfig.ListOf(m_HybridMixer);

    /// <summary>For authors: another kind of work would suit this clip better.</summary>
    public bool IsShowInfo() => m_Clip is not null && m_Clip.Loops != ShouldLoop;

    /// <summary>For authors: the clip has no use for the other settings.</summary>
    public bool IsHideOption() => m_Clip is null || IsShowInfo();

    public void BackToDefaultAnimation() => played.BackToDefaultAnimation();

    public Task OnGraphTriggerFinished()
    {
        BackToDefaultAnimation();
        return Task.CompletedTask;
    }

    private protected virtual HybridMixer GetMixer() => Staging.MixerOf(ZiruZudiduManager.Instance.GetRoleObject(m_HybridMixer.m_BindingKey));

    /// <summary>He is seen from now on.</summary>
    private protected HybridMixer ShowMixer()
    {
        var mixer = GetMixer();
        mixer.Owner.Active = true;
        return mixer;
    }
}

/// <summary>Sets a parameter of somebody's animation controller, and clears all that were set before.</summary>
[StoryInnerNode("状态机动作")]
public sealed class StorySetAnimatorTriggerInner : IStoryNodeInner
{
    public StoryConfigOption m_HybridMixer = new();

    /// <summary>The parameter, which is a bool.</summary>
    public string m_Argv = "";

    /// <summary>Whether the trigger is cleared again after <see cref="m_Time"/> seconds, for which the film waits.</summary>
    public bool m_IsBackToDefaultAfterPlay;
    public float m_Time;

    /// <summary>Nothing is set, only cleared.</summary>
    public bool m_IsBackToDefault;

    /// <summary>Clears all parameters that are on.</summary>
    public static void ResetAllAnimatorTriggers(Animator animator)
    {
        foreach (var parameter in animator.Parameters)
        {
            if (parameter.Kind is ParameterKind.Bool or ParameterKind.Trigger && animator.GetBool(parameter.Name))
                animator.ResetTrigger(parameter.Name);
        }
    }

    public async Task DoExecute(CancellationTokenSource cancelToken)
    {
        var animator = Staging.MixerOf(ZiruZudiduManager.Instance.GetRoleObject(m_HybridMixer.m_BindingKey)).Animator;
        ResetAllAnimatorTriggers(animator);
        if (m_IsBackToDefault || string.IsNullOrEmpty(m_Argv))
            return;
        animator.SetBool(m_Argv, true);
        if (!m_IsBackToDefaultAfterPlay)
            return;
        await Frame.Wait(m_Time, cancelToken.Token);
        ResetAllAnimatorTriggers(animator);
    }
}

/// <inheritdoc cref="StorySetAnimatorTriggerInner"/>
public sealed class StoryNodeSetAnimatorTrigger : StoryWorkNode
{
    public StorySetAnimatorTriggerInner m_PlayAnimationInner = new();

    private protected override IStoryNodeInner Work => m_PlayAnimationInner;
}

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
        if (cancelLookAt)
            character.CancelLookAt();
        else
            character.SetLookAt(lookAt.GetGameObject()?.Transform);
        character.offset = offset;
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="StoryIKLookAtInner"/>
public sealed class StoryNodeIKLookAt : StoryWorkNode
{
    public StoryIKLookAtInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

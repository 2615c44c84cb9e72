using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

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

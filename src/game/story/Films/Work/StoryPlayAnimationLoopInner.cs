using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>One of the cast plays a clip on and on, until he does something else.</summary>
[StoryInnerNode("播放循环动作")]
public sealed class StoryPlayAnimationLoopInner : RoleClipWork, IStoryNodeInner
{
    /// <summary>From now on it is what he does by himself.</summary>
    public bool m_IsOverride;

    private protected override bool ShouldLoop => true;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        played.PlayOn(GetMixer(), m_Clip, m_FadeTime, m_IsOverride);
        return Task.CompletedTask;
    }
}

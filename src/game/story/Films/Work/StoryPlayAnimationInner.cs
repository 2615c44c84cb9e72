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
        var playing = played.PlayOnce(GetMixer(), m_Clip, m_FadeTime);
        if (m_WaitUntilFinished)
            await playing;
        else
            playing.Forget();
    }

    private protected override HybridMixer GetMixer() =>
        m_IsDynamicMixer ? Staging.MixerOf(m_DynamicMixerParent.TheFinalObj(), m_DynamicMixerPrefab) : base.GetMixer();
}

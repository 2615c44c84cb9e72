/*
 * Hands a clip and its fade to AudioManager.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>Another music, which fades in.</summary>
[StoryInnerNode("播放音乐")]
public sealed class NodePlayBGMInner : IStoryNodeInner
{
    public AudioClip? effect;

    /// <summary>Seconds.</summary>
    public float fadeTime;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        // PlayBGM is not awaited, so the step ends at once while the music fades in over fadeTime.
        AudioManager.Instance!.PlayBGM(effect ?? throw new InvalidOperationException("There is no music to play"), fadeTime, recordBGM: false);
        return Task.CompletedTask;
    }
}

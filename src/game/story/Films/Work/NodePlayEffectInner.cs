/*
 * Hands a clip to AudioManager.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>A sound, which cuts the one before.</summary>
[StoryInnerNode("播放音效")]
public sealed class NodePlayEffectInner : IStoryNodeInner
{
    public AudioClip? effect;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        // A missing clip throws before PlayEffect is called; within a StorySimpleNode that is
        // logged and the film goes on.
        AudioManager.Instance!.PlayEffect(effect ?? throw new InvalidOperationException("There is no sound to play"));
        return Task.CompletedTask;
    }
}

/*
 * Hands music and sounds to the AudioManager as steps of a film. Both pieces of work return a
 * completed task once the clip is handed over, so the film waits neither for a fade nor for the
 * end of a sound.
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
        // The clip is checked while the arguments are worked out, so without one this throws
        // before PlayBGM is called.
        AudioManager.Instance!.PlayBGM(effect ?? throw new InvalidOperationException("There is no music to play"), fadeTime, recordBGM: false);
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="NodePlayBGMInner"/>
public sealed class StoryNodePlayBGM : StoryWorkNode
{
    public NodePlayBGMInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

/// <summary>A sound, which cuts the one before.</summary>
[StoryInnerNode("播放音效")]
public sealed class NodePlayEffectInner : IStoryNodeInner
{
    public AudioClip? effect;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        AudioManager.Instance!.PlayEffect(effect ?? throw new InvalidOperationException("There is no sound to play"));
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="NodePlayEffectInner"/>
public sealed class StoryNodePlayEffect : StoryWorkNode
{
    public NodePlayEffectInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

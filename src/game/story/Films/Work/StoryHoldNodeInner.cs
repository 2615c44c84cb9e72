using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>Nothing happens for a moment.</summary>
[StoryInnerNode("等待")]
public sealed class StoryHoldNodeInner : IStoryNodeInner
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("K7NodeStoryFlag");

    /// <summary>Seconds of the game, up to 5.</summary>
    public double m_WaitTime = 0.25;

    public Task DoExecute(CancellationTokenSource cancelToken) => Staging.Hold((float)m_WaitTime, _Logger);
}

/*
 * Shows the black panel and hands back the task of its change, so whoever awaits the node waits
 * for the panel.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>The screen goes light, or black.</summary>
[StoryInnerNode("黑屏控制")]
public sealed class StoryFadeScreenNodeInner : IStoryNodeInner
{
    /// <summary>Seconds.</summary>
    public float time;
    public bool isLight;

    public Task DoExecute(CancellationTokenSource cancelToken) => UIManager.Instance.ShowWindow<BlackPanel>()!.DoChangeScreen(isLight, time);
}

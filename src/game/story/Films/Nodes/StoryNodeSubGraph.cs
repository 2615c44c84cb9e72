/*
 * Awaits m_SubGraph from its OnLoad node; when it has none, Run logs an error and this film goes
 * on.
 */
namespace ZiruZudidu;

/// <summary>Plays another film within this one.</summary>
public sealed class StoryNodeSubGraph : StorySimpleNode
{
    public StoryGraph? m_SubGraph;

    protected internal override Task DoExecute(CancellationTokenSource cancelToken) =>
        (m_SubGraph ?? throw new InvalidOperationException("There is no film to play")).Run(StoryGraph.StoryNodeStartType.OnLoad, cancelToken);
}

/*
 * Marks where FindStartNode enters for OnLoad; it does no work and only passes on to m_Next.
 */
namespace ZiruZudidu;

/// <summary>Here a film begins.</summary>
public class StoryNodeOnLoad : StorySimpleNode
{
    public override bool ValidCheck() => Output("m_Next") is not null;
    public override bool ContainsValue(SearchType type, string key) => false;
    protected internal override Task DoExecute(CancellationTokenSource cancelToken) => Task.CompletedTask;
}

namespace ZiruZudidu;

/// <summary>A piece of work of a film. A node has one, or several that run in order or side by side.</summary>
public interface IStoryNodeInner
{
    bool ValidCheck();
    bool ContainsValue(StoryBaseNode.SearchType type, string key);
    Task DoExecute(CancellationTokenSource cancelToken);
}

namespace ZiruZudidu;

/// <summary>A piece of work of a film. A node has one, or several that run in order or side by side.</summary>
public interface IStoryNodeInner
{
    /// <inheritdoc cref="StoryBaseNode.ValidCheck"/>
    bool ValidCheck() => throw new NotImplementedException();

    /// <inheritdoc cref="StoryBaseNode.ContainsValue"/>
    bool ContainsValue(StoryBaseNode.SearchType type, string key) => throw new NotImplementedException();

    Task DoExecute(CancellationTokenSource cancelToken);
}

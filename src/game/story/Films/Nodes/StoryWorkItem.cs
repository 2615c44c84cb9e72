using System.Reflection;

namespace ZiruZudidu.Scripts.StoryNodes;

/// <summary>A piece of work among others, and how long it waits before it begins.</summary>
public abstract class StoryWorkItem
{
    private static readonly Lazy<List<(string Name, string Type)>> kinds = new(static () =>
        [.. typeof(IStoryNodeInner).Assembly.GetTypes().Where(static type => type.IsClass && typeof(IStoryNodeInner).IsAssignableFrom(type))
            .Select(static type => (type.GetCustomAttribute<StoryInnerNodeAttribute>()?.Name ?? type.Name, type.FullName!))]);

    /// <summary>The class of <see cref="Node"/>, as an author chose it.</summary>
    public string NodeType = "";
    public IStoryNodeInner? Node;

    /// <summary>Seconds of the game.</summary>
    public float Delay;

    /// <summary>For authors to choose from.</summary>
    public static IReadOnlyList<(string Name, string Type)> GetNodes() => kinds.Value;

    /// <summary>An author chose another class: its work begins with the usual settings.</summary>
    public void OnNodeChanged()
    {
        if (string.IsNullOrEmpty(NodeType))
            return;
        if (Node?.GetType().FullName == NodeType)
            EngineConsole.Warn(ChangedToSame + NodeType);
        else
            Node = (IStoryNodeInner)Activator.CreateInstance(typeof(IStoryNodeInner).Assembly.GetType(NodeType, throwOnError: true)!)!;
    }

    private protected abstract string ChangedToSame { get; }

    internal async Task Run(CancellationTokenSource cancelToken)
    {
        await Frame.Wait(Delay, cancelToken.Token);
        await (Node ?? throw new InvalidOperationException("There is nothing to do")).DoExecute(cancelToken);
        EngineConsole.Info(Node.GetType().FullName + "已经执行完成");
    }
}

using System.Reflection;

namespace ZiruZudidu.Scripts.StoryNodes;

/// <summary>Several pieces of work, one after the other. When one fails, those after it are left out.</summary>
public sealed class StoryInOrderNode : StorySimpleNode
{
    public List<InOrderItem> InOrderItems = [];

    protected internal override async Task DoExecute(CancellationTokenSource cancelToken)
    {
        foreach (var item in InOrderItems)
            await item.Run(cancelToken);
        EngineConsole.Info("所有顺序Task执行完成");
    }
}

/// <inheritdoc/>
public sealed class InOrderItem : StoryWorkItem
{
    private protected override string ChangedToSame => "OnNodeChanged异常";
}

/// <summary>Several pieces of work at once. The film goes on when all are done, or one has failed; the others then end by themselves.</summary>
public sealed class StoryParallelNode : StorySimpleNode
{
    public List<ParallelItem> ParallelItems = [];

    protected internal override async Task DoExecute(CancellationTokenSource cancelToken)
    {
        var working = ParallelItems.ConvertAll(item => item.Run(cancelToken));
        while (working.Count > 0)
        {
            var done = await Task.WhenAny(working);
            working.Remove(done);
            await done;
        }
        EngineConsole.Info("所有并行Task执行完成");
    }
}

/// <inheritdoc/>
public sealed class ParallelItem : StoryWorkItem
{
    private protected override string ChangedToSame => "并行执行异节点类型异常改变";
}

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

/// <summary>What authors call a kind of <see cref="IStoryNodeInner"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StoryInnerNodeAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

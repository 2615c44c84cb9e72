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

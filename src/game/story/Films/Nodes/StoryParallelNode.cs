namespace ZiruZudidu.Scripts.StoryNodes;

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

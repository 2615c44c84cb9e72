namespace Scripts.GameMap.EventsGraph;

/// <summary>A graph that others call with arguments.</summary>
public sealed class K7FunctionGraph : K7NodeGraph
{
    [NotAuthored]
    public bool _isCancel;

    public override async Task Run(K7NodeStartType startNodeType)
    {
        _isCancel = false;
        var run = base.Run(startNodeType);
        using var waiting = new CancellationTokenSource();
        await Task.WhenAny(run, Frame.Until(() => _isCancel, waiting.Token).AsTask());
        await waiting.CancelAsync();
        EngineConsole.Info("结束咯！");
    }

    /// <summary>Lets the caller go on. The graph itself plays to its end.</summary>
    public void Cancel() => _isCancel = true;
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>For authors who look for a mistake.</summary>
public sealed class K7NodePrint : K7SimpleNode
{
    public string debugInfo = "";

    protected internal override Task DoExecute()
    {
        EngineConsole.Info(debugInfo);
        return Task.CompletedTask;
    }
}

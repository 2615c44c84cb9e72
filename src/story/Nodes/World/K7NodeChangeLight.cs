namespace Scripts.GameMap.EventsGraph;

/// <summary>Makes it day or night.</summary>
public sealed class K7NodeChangeLight : K7SimpleNode
{
    /// <summary>For authors.</summary>
    public string NodeName = "";
    public bool isDayLight;

    protected internal override Task DoExecute()
    {
        if (isDayLight)
            K7GameSceneConfig.SetDayLight();
        else
            K7GameSceneConfig.SetNightLight();
        return Task.CompletedTask;
    }
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>Leads to another map, in the next frame.</summary>
public abstract class LoadMapNode : K7SimpleNode
{
    /// <summary>For authors.</summary>
    public string NodeName = "";

    /// <summary>The map's asset, and the scene that it names.</summary>
    protected abstract (Asset? Map, string? Scene) Next { get; }

    protected internal override Task DoExecute()
    {
        var (map, scene) = Next;
        if (string.IsNullOrEmpty(scene))
            EngineConsole.Error("错误，没有配置场景资产：" + map?.Name);
        else
            UITask.RunAndLogError(() => Load(scene));
        return Task.CompletedTask;
    }

    private static async Task Load(string scene)
    {
        await Frame.Next();
        if (await MapScenes.Open(scene) is { } map)
            await MapScenes.Remember(map);
    }
}

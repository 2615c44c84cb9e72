using RV58;

namespace Scripts.GameMap.EventsGraph;

/// <summary>Has the game host remember how far the story is, and shows what it gave for that. The graph waits until the player has seen it.</summary>
public sealed class K7NodeServerScript : K7SimpleNode
{
    /// <summary>What the host calls this step.</summary>
    [NamedIn("Host/story.yaml", "id")]
    public string scriptPath = "";

    protected internal override async Task DoExecute()
    {
        if (GameHostApiCtrl.Current is { } host)
            await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList((await host.ExecuteServerStory(Graph.Name, scriptPath)).Items ?? []));
        else
            EngineConsole.Error("错误：未连接服务器的情况下调用了服务端脚本！id = " + scriptPath);
    }
}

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
        if (GameHostApiCtrl.Current is not { } host)
            EngineConsole.Error("错误：未连接服务器的情况下调用了服务端脚本！id = " + scriptPath);
        else if (await host.ExecuteServerStory(Graph.Name, scriptPath) is { Code: ServerCode.OK } step)
            await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(step.Items ?? []));
        else
            EngineConsole.Error($"主机没有记下“{scriptPath}”：没有这一步");
    }
}

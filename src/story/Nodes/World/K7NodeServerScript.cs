using RV58;

namespace Scripts.GameMap.EventsGraph;

/// <summary>Has the game host remember how far the story is, and shows what it gave for that. The graph waits until the player has seen it.</summary>
public sealed class K7NodeServerScript : K7SimpleNode
{
    private const string Graphs = "Assets/BuildSource/EventsGraph/";

    /// <summary>What the host calls this step.</summary>
    [NamedIn("Host/story.yaml", "id")]
    public string scriptPath = "";

    protected internal override async Task DoExecute()
    {
        if (GameHostApiCtrl.Current is not { } host)
            EngineConsole.Error("错误：未连接服务器的情况下调用了服务端脚本！id = " + scriptPath);
        else if (GraphRun.Current is not { } run || run.OfMod is { } told && !(run.IsOfPlayer && TellsInPlaceOfTheGame(told)))
            EngineConsole.Error($"主机没有记下“{scriptPath}”：MOD替换的剧情里没有这一步");
        else if (await host.ExecuteServerStory(Graph.Name, scriptPath) is { Code: ServerCode.OK } step)
            await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(step.Items ?? []));
        else
            EngineConsole.Error($"主机没有记下“{scriptPath}”：没有这一步，或者还没走到");
    }

    /// <summary>
    /// What the host remembers outlasts a mod. So a mod's graph may take the steps of the one graph that it replaces, and no others, also not
    /// by calling another graph, and only where the player has begun it: else it could tell the whole story at once, without him.
    /// </summary>
    private bool TellsInPlaceOfTheGame(string graph) =>
        World.Current.Assets.Source is { } source
        && source.Keys.Where(key => key.StartsWith(Graphs, StringComparison.Ordinal) && source.Resolve(key) == graph).ToList() is [var replaced]
        && source.Open(replaced)?.Get<K7NodeGraph>(replaced) is { } own
        && own.Nodes.OfType<K7NodeServerScript>().Any(step => step.scriptPath == scriptPath);
}

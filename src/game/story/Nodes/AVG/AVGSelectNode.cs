namespace Scripts.GameMap.EventsGraph;

/// <summary>The player chooses; each answer leads on its own way.</summary>
public sealed class AVGSelectNode : K7BaseNode
{
    [OutPort] public string[] m_Options = [];

    public override async Task<Node?> Play() => FirstNodeOfPort($"{nameof(m_Options)} {await AVGNovel.Ask(m_Options)}");
}

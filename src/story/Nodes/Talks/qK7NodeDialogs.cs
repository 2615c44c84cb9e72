namespace Scripts.GameMap.EventsGraph;

/// <summary>What people say, one line after the other.</summary>
public sealed class qK7NodeDialogs : K7SimpleNode
{
    public List<K7NodeSingleDialog> m_Dialogs = [];

    protected internal override Task DoExecute() => Staging.Say(m_Dialogs);
}

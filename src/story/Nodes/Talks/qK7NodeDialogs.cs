namespace Scripts.GameMap.EventsGraph;

/// <summary>People speak, one line after the other.</summary>
public class qK7NodeDialogs : BaseItem
{
    public List<K7NodeSingleDialog> m_Dialogs = [];

    protected internal override Task DoExecute() => Staging.Say(m_Dialogs);
}

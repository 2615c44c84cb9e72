namespace Scripts.GameMap.EventsGraph;

/// <summary>People speak, one line after the other.</summary>
public sealed class DialogItem : BaseItem
{
    public List<K7NodeSingleDialog> m_Dialogs = [];

    public void Add() => m_Dialogs.Add(new());

    public override Task DoExecute() => Staging.Say(m_Dialogs);
    public override bool ContainsKey(string key) => false;
    public override bool NullCheck() => true;
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody says a line.</summary>
public sealed class K7NodeTalk : K7SimpleNode
{
    /// <summary>Called like the one who speaks.</summary>
    public Sprite? character;
    public string content = "";

    protected internal override Task DoExecute() => Staging.DialogPanel.Show(character?.Name, content, callback: null);
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody says one line.</summary>
public sealed class AVGDialogSingleItem : BaseItem
{
    public AVGNodeSingleDialog? Dialog;

    protected internal override Task DoExecute() => AVGNovel.Say(Dialog ?? throw new InvalidOperationException("There is nothing to say"));
    public override bool ContainsKey(string key) => key.Length > 0 && Dialog?.m_Content.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => Dialog is not null;
}

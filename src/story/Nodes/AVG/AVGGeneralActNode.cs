namespace Scripts.GameMap.EventsGraph;

/// <summary>A whole scene in pictures: one item after the other.</summary>
public sealed class AVGGeneralActNode : K7SimpleNode
{
    public AVGGeneralNode[] m_Items = [];

    public override async Task OnGraphTriggerFinished()
    {
        foreach (var item in m_Items)
            await item.OnGraphTriggerFinished();
    }

    public override bool ContainsKey(string key) => Array.Exists(m_Items, item => item.ContainsKey(key));

    /// <summary>For authors: tells which items lack something.</summary>
    public bool NullCheck() => Staging.AreComplete(m_Items, item => item.NullCheck(), item => item.m_Type);

    /// <summary>For authors: makes an item of its own for each line of a talk.</summary>
    public void ConvertDialogListToSingleDialog() =>
        m_Items = [.. m_Items.SelectMany(item => item.CurrentItem() is AVGDialogItem talk ? talk.m_Dialogs.Select(AVGGeneralNode.Of) : [item])];

    protected internal override async Task DoExecute()
    {
        foreach (var item in m_Items)
            await item.DoExecute();
    }
}

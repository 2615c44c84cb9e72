namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class AVGGeneralActNode : ActNode<AVGGeneralNode>
{
    /// <summary>For authors: makes an item of its own for each line of a talk.</summary>
    public void ConvertDialogListToSingleDialog() =>
        m_Items = [.. m_Items.SelectMany(item => item.CurrentItem() is AVGDialogItem talk ? talk.m_Dialogs.Select(AVGGeneralNode.Of) : [item])];
}

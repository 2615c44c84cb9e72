namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class DialogItem : qK7NodeDialogs
{
    public void Add() => m_Dialogs.Add(new());
}

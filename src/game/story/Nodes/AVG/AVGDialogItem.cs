namespace Scripts.GameMap.EventsGraph;

/// <summary>People speak, one line after the other.</summary>
public sealed class AVGDialogItem : BaseItem
{
    public List<AVGNodeSingleDialog> m_Dialogs = [];

    public void Add() => m_Dialogs.Add(new());

    protected internal override async Task DoExecute()
    {
        foreach (var line in m_Dialogs)
            await AVGNovel.Say(line);
    }

    public override bool ContainsKey(string key) => key.Length > 0 && m_Dialogs.Exists(line => line.m_Content.Contains(key, StringComparison.Ordinal));
    public override bool NullCheck() => m_Dialogs.Count > 0;
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>Whoever speaks shows another face.</summary>
public sealed class AVGChangeRoleHeadItem : BaseItem
{
    public Sprite? m_RoleHead;

    protected internal override Task DoExecute()
    {
        if (m_RoleHead is not null)
            UIManager.Instance.GetWindow<global::UI.DialogPanelUI>()?.characterImage.Sprite = m_RoleHead;
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_RoleHead?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => m_RoleHead is not null;
}

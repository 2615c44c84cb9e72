namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody speaks.</summary>
public sealed class AVGNode : K7SimpleNode
{
    public AVGRoleSetting? RoleConfig;

    /// <summary>He is seen before the background, and stays there.</summary>
    public bool ShowModel;

    /// <summary>0 to 2.</summary>
    public int ModelPos;
    public string Content = "";

    protected internal override Task DoExecute()
    {
        if (ShowModel && RoleConfig is not null)
            AVGNovel.ShowModel(RoleConfig, ModelPos);
        return AVGNovel.Say(new() { m_Role = RoleConfig, m_Content = Content, m_IsAside = RoleConfig is null });
    }
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody speaks.</summary>
public sealed class AVGNode : K7SimpleNode
{
    public AVGRoleSetting? RoleConfig;
    public bool ShowModel;

    /// <summary>0 to 2.</summary>
    public int ModelPos;
    public string Content = "";

    protected internal override Task DoExecute() => AVGNovel.Say(new() { m_Role = RoleConfig, m_Content = Content, m_IsAside = RoleConfig is null });
}

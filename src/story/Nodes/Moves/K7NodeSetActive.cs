namespace Scripts.GameMap.EventsGraph;

/// <summary>Shows or hides something that another node gives; what is stored here doesn't count.</summary>
public sealed class K7NodeSetActive : K7SimpleNode
{
    [InPort] public SceneObject? m_TargetObject;
    public bool m_IsActive;

    protected internal override Task DoExecute()
    {
        GetInputValue<SceneObject>(nameof(m_TargetObject)).OrThrow("what to show or hide").Active = m_IsActive;
        return Task.CompletedTask;
    }
}

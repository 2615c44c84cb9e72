namespace Scripts.GameMap.EventsGraph;

/// <summary>A whole scene: one piece of staging after the other.</summary>
public sealed class K7NodeGeneralActV2 : K7SimpleNode
{
    public GeneralActItemV2[] m_Items = [];

    public override async Task OnGraphTriggerFinished()
    {
        foreach (var item in m_Items)
            await item.OnGraphTriggerFinished();
    }

    public override bool ContainsKey(string key) => Array.Exists(m_Items, item => item.ContainsKey(key));

    /// <summary>For authors: tells which items lack something.</summary>
    public bool NullCheck() => Staging.AreComplete(m_Items, item => item.NullCheck(), item => item.m_Type);

    protected internal override async Task DoExecute()
    {
        if (SceneObjectBindingV2.Current is null)
            return;
        foreach (var item in m_Items)
            await item.DoExecute();
    }
}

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
    public bool NullCheck()
    {
        var complete = true;
        for (var i = 0; i < m_Items.Length; i++)
        {
            if (m_Items[i].NullCheck())
                continue;
            EngineConsole.Error($"第{i}个项：{m_Items[i].m_Type}有空key");
            complete = false;
        }
        return complete;
    }

    protected internal override async Task DoExecute()
    {
        if (SceneObjectBindingV2.Current is null)
            return;
        foreach (var item in m_Items)
            await item.DoExecute();
    }
}

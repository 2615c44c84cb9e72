/*
 * Plays its items strictly in array order, and ends them in the same order: each task is awaited
 * before the next item starts, so one that throws keeps the later ones from running.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>A whole scene: one piece after the other.</summary>
public abstract class ActNode<TItem> : K7SimpleNode where TItem : ChosenItem
{
    public TItem[] m_Items = [];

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
            // Goes on past a bad item, so one pass reports them all; the second item is reported
            // as 1.
            if (m_Items[i].NullCheck())
                continue;
            EngineConsole.Error($"第{i}个项：{m_Items[i].m_Type}有空key");
            complete = false;
        }
        return complete;
    }

    protected internal override async Task DoExecute()
    {
        foreach (var item in m_Items)
            await item.DoExecute();
    }
}

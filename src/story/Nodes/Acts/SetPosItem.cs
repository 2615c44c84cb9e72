/*
 * Resolves both options when it runs and hands them to Staging.Place. Nothing is awaited, so the
 * task it returns is already complete.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Puts something on a marker, looking the way it looks.</summary>
public sealed class SetPosItem : BaseItem
{
    public SceneBindingOption m_Obj = new();
    public SceneBindingOption m_Pos = new();

    protected internal override Task DoExecute()
    {
        Staging.Place(m_Obj.TheFinalObj(), m_Pos.TheFinalObj());
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_Obj.ContainsKey(key) || m_Pos.ContainsKey(key);
    /// <summary>
    /// Both the thing and the marker have to be named.
    /// </summary>
    public override bool NullCheck() => m_Obj.NullCheck() && m_Pos.NullCheck();
}

/*
 * Supplies the walking step with the walker and the marker, both resolved from their options at
 * each access.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class MoveItem : WalkStep
{
    public SceneBindingOption m_Obj = new();
    public SceneBindingOption m_MoveTo = new();

    private protected override SceneObject? Who => m_Obj.TheFinalObj();
    private protected override SceneObject? Marker => m_MoveTo.TheFinalObj();

    public override bool ContainsKey(string key) => m_Obj.ContainsKey(key) || m_MoveTo.ContainsKey(key);
    /// <summary>
    /// A walk needs both ends, so one named option isn't enough.
    /// </summary>
    public override bool NullCheck() => m_Obj.NullCheck() && m_MoveTo.NullCheck();
}

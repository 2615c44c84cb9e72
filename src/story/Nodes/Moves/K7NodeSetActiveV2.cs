/*
 * Resolves the target when it runs and sets its Active at once. It serves as an item of an act,
 * also through SetActiveItem.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Shows or hides something.</summary>
public class K7NodeSetActiveV2 : BaseItem
{
    public SceneBindingOption m_TargetObject = new();
    public bool m_IsActive;

    public override bool ContainsKey(string key) => m_TargetObject.ContainsKey(key);
    public override bool NullCheck() => m_TargetObject.NullCheck();

    protected internal override Task DoExecute()
    {
        // A target that can't be resolved throws instead of being skipped.
        m_TargetObject.TheFinalObj().OrThrow($"{m_TargetObject} to show or hide").Active = m_IsActive;
        return Task.CompletedTask;
    }
}

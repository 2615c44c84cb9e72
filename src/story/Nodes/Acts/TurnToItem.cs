/*
 * Supplies the turning step with the one who turns and the target, and can undo the turn when the
 * graph ends.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class TurnToItem : TurnStep
{
    public SceneBindingOption m_Character = new();
    public SceneBindingOption m_TurnTo = new();

    /// <summary>When the graph ends, he turns back.</summary>
    public bool returnToOriginDirection = true;

    private protected override SceneObject? Who => m_Character.TheFinalObj();
    private protected override SceneObject? Target => m_TurnTo.TheFinalObj();

    /// <summary>
    /// The inherited turn does the way back; with returnToOriginDirection off, he stays as he was
    /// turned.
    /// </summary>
    public override Task OnGraphTriggerFinished() => returnToOriginDirection ? turn.Back() : Task.CompletedTask;
    public override bool ContainsKey(string key) => m_Character.ContainsKey(key) || m_TurnTo.ContainsKey(key);
    public override bool NullCheck() => m_Character.NullCheck() && m_TurnTo.NullCheck();
}

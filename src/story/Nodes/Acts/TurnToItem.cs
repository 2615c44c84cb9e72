namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody turns to something.</summary>
public sealed class TurnToItem : BaseItem
{
    private readonly Turn turn = new();

    public SceneBindingOption m_Character = new();
    public SceneBindingOption m_TurnTo = new();

    /// <summary>When the graph ends, he turns back.</summary>
    public bool returnToOriginDirection = true;

    public void BackToDefaultAnimation() => turn.BackToDefaultAnimation();

    public override Task DoExecute() => turn.To(m_Character.TheFinalObj(), m_TurnTo.TheFinalObj());
    public override Task OnGraphTriggerFinished() => returnToOriginDirection ? turn.Back() : Task.CompletedTask;
    public override bool ContainsKey(string key) => m_Character.ContainsKey(key) || m_TurnTo.ContainsKey(key);
    public override bool NullCheck() => m_Character.NullCheck() && m_TurnTo.NullCheck();
}

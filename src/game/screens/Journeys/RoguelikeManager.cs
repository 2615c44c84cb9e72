namespace RV58.Roguelike;

/// <summary>Shows the journeys in a scene of their own.</summary>
public sealed class RoguelikeManager : Component
{
    public Transform m_PanelParent = null!;
    public RecordMainPanel mRecordMainPanel = null!;

    protected override void OnStart() => mRecordMainPanel.Instantiate(m_PanelParent).Show();
}

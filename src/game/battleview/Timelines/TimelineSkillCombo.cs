namespace K7.BattleGUI;

/// <summary>One step of a combo.</summary>
public sealed class TimelineSkillCombo
{
    public Timeline? m_Timeline { get; set; }

    /// <summary>Seconds in which the step takes over the body.</summary>
    public float m_TransitionTime { get; set; } = 0.1f;
}

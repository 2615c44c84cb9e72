namespace K7.BattleGUI;

/// <summary>Each signal of the timeline beside it begins the next step of a combo.</summary>
public sealed class TimelineSkillComboHelper : Component
{
    /// <summary>Who plays the combo.</summary>
    public TimelineSkillDirector? m_TagUnit;

    /// <summary>The first answers the receiver's first reaction, and so on.</summary>
    public List<TimelineSkillCombo> m_ComboList { get; set; } = [];

    public void BindTimelineSignal()
    {
        if (m_TagUnit.IsGone() || Get<SignalReceiver>() is not { } receiver)
            return;
        for (var i = 0; i < m_ComboList.Count; i++)
        {
            var step = m_ComboList[i];
            if (i == receiver.Reactions.Count)
                receiver.Reactions.Add(new());
            receiver.Reactions[i].Happened = () =>
            {
                if (step.m_Timeline is { } next)
                    m_TagUnit.Alive()?.PlayTimelineSkill(next, step.m_TransitionTime);
            };
        }
    }
}

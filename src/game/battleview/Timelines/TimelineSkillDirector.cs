namespace K7.BattleGUI;

/// <summary>Plays skills on the model that it belongs to, when signals or an author's tools ask for them.</summary>
public sealed class TimelineSkillDirector : Component
{
    private const float BlendOut = 0.5f;

    public TimelordMixer m_TimelordMixer = null!;

    public void PlayTimelineSkill(Timeline timelineAsset, float transitionTime)
    {
        try
        {
            TimelineTools.Play(m_TimelordMixer, timelineAsset, transitionTime, BlendOut, role: Owner);
        }
        catch (Exception e)
        {
            EngineConsole.Error($"本地播放Timeline资源错误！msg={e.Message}");
        }
    }

    public void StopAllTimeLines()
    {
        if (m_TimelordMixer.Alive() is { } mixer)
            TimelineTools.StopAll(mixer);
    }
}

public sealed class TimelineSkillPojo
{
    public int tempIndex;
    public Timeline? asset;
}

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

/// <summary>One step of a combo.</summary>
public sealed class TimelineSkillCombo
{
    public Timeline? m_Timeline { get; set; }

    /// <summary>Seconds in which the step takes over the body.</summary>
    public float m_TransitionTime { get; set; } = 0.1f;
}

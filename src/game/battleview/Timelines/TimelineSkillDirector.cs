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

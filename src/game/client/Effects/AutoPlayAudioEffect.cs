namespace QinglanValley;

/// <summary>Is heard when it first appears.</summary>
public sealed class AutoPlayAudioEffect : Component
{
    public AudioClip? m_Clip;
    public float m_Delay;

    public void DoPlay()
    {
        if (m_Clip is not null)
            AudioManager.Instance?.PlayEffect(m_Clip);
    }

    protected override async void OnStart()
    {
        if (m_Delay > 0)
            await Frame.Wait(m_Delay);
        if (!this.IsGone())
            DoPlay();
    }
}

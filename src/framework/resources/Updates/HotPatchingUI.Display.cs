namespace Booter;

public sealed partial class HotPatchingUI
{
    private readonly bool[] _PercentReported = new bool[6];
    private float lastProgress;

    public void ShowProgress(string msg, float progress)
    {
        m_Slider.Value = lastProgress = progress;
        m_Text.Text = msg;
    }

    /// <summary>A part of one file came, which has this share in the whole.</summary>
    public void ShowDownloadProgress(float progress, float weight) => m_Slider.Value = lastProgress += progress * weight;

    /// <summary>Reports each fifth once.</summary>
    public void TrackHotPatchProgress(float progress)
    {
        var fifth = (int)(Math.Clamp(progress, 0, 1) / 0.2);
        if (_PercentReported[fifth])
            return;
        _PercentReported[fifth] = true;
        TrackGameStartAndFlush("XS_下载热更{0}".f(fifth * 2), false);
    }

    /// <param name="eventName">The step.</param>
    /// <param name="sendChannelInfo">Of no effect.</param>
    public static void TrackGameStartAndFlush(string eventName, bool sendChannelInfo) => (gameStarted ?? untold.Add)(eventName);
}

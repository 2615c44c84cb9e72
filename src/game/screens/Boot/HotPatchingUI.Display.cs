/*
 * Moves the progress bar, from the named steps of the start through ShowEx and, while files are
 * synced, from the syncer in each OnUpdate. Both go through ShowProgress, which remembers the last
 * value in lastProgress.
 */
namespace QinglanValley;

public sealed partial class HotPatchingUI
{
    /// <summary>
    /// One for each fifth from 0 to 4, and one for the full bar.
    /// </summary>
    private readonly bool[] _PercentReported = new bool[6];
    private bool isSyncering;
    private float lastProgress;

    public void ShowProgress(string msg, float progress)
    {
        lastProgress = progress;
        Booter.NoTouch().Debug("{0}", msg);
        m_Slider.Value = progress;
        m_Text.Text = msg;
    }

    /// <summary>A step of the start: the bar goes to where it was reached the last time, but never back.</summary>
    public async ValueTask ShowEx(string key, string msg)
    {
        ShowProgress(msg, Math.Max(lastProgress, BootHistory.Instance[key]));
        // Gives the new text and bar a frame to appear before the caller goes on.
        await Frame.Next();
    }

    protected override void OnUpdate()
    {
        KXUtilsEx.TriggerNewFrame();
        // Without files to count, or before the download begins, the bar is left to ShowEx.
        if (!isSyncering || _ResourceSyncer.TotalFileCount == 0 || !(_ResourceSyncer.IsDownloading || _ResourceSyncer.Completed))
            return;
        _ResourceSyncer.Update();
        ShowProgress(_ResourceSyncer.Message, _ResourceSyncer.Progress);
        TrackHotPatchProgress();
    }

    private static void TrackGameStartAndFlush(string step) => LoginLogic.TrackGameStartAndFlush(step, false);

    private void TrackHotPatchProgress()
    {
        // Progress 0.45 gives 2 and is reported as step 4; 1.0 gives 5 and step 10. Each is
        // reported once, and a fifth that is jumped over not at all.
        var fifth = Math.Min(5, (int)(_ResourceSyncer.Progress / 0.2));
        if (_PercentReported[fifth])
            return;
        _PercentReported[fifth] = true;
        TrackGameStartAndFlush("XS_下载热更{0}".f(fifth * 2));
    }
}

/*
 * Turns the engine's callbacks into the framework's events: frame costs, late updates, pauses and
 * the exit. In a frame OnUpdate clears the cost board, OnLateUpdate stores the cost before
 * drawing, and the EndFrames routine adds the drawing's cost and triggers the report. Pause and
 * focus callbacks both lead to Switch, which drops repeats and informs ApplicationEventHub.
 * KXActionMB is a separate carrier for the framework's routines.
 */
using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Hears the engine for the framework: frames and their costs, pauses, the end.</summary>
[KXInitOnBoot(4096), KXExcludeFromScan]
public sealed class KXSharedMB : SingletonMB<KXSharedMB, KXSharedMB>, IKnowAppPaused
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("AppStatus");
    private static readonly bool logChanges = KXRuntimeOptions.Has("Log_AppStatusChange", false);
    private static readonly bool switchInEditor = KXRuntimeOptions.Has("FireAppSwitchEventInEditor", false);
    private static int made;

    /// <summary>
    /// Numbers the instances, so the creation and destruction lines in the boot log can be matched.
    /// </summary>
    private readonly int seq = made++;
    private long lastPause;
    private bool warnedInEditor;
    /// <summary>
    /// Time since the frame's start, noted in OnLateUpdate and subtracted by EndFrames; the two
    /// share it across one frame.
    /// </summary>
    private float lateUpdate;

    /// <summary>After all updates of a frame.</summary>
    public event Action? LateUpdated;

    public bool AppPaused { get; private set; }
    public bool AppLostFocus { get; set; }
    public string AppPauseFocusInfo => $"{(AppPaused ? "暂停" : "正常")}/{(AppLostFocus ? "后台" : "前台")}";

    public ActionIntervalRecord FixUpdateRecord { get; } = new(static () => SharedG.TS);
    public ActionIntervalRecord UpdateRecord { get; } = new(static () => SharedG.TS);

    public static void WarmUp() => OnPlayInvoker.DoIfPlayAndRegister(static () => Instance.Warmup());

    public void Warmup() => RefreshMemory();

    public void ResetUpdateXRecord()
    {
        FixUpdateRecord.Reset();
        UpdateRecord.Reset();
    }

    protected override void OnWake()
    {
        AdvBootLogger.Trace("KXSharedMB#{0}创建", seq);
        UITask.Init();
        StartRoutine(EndFrames());
    }

    protected override void OnFixedStep()
    {
        FixUpdateRecord.Touch();
        KXUtilsEx.TriggerNewFrame();
    }

    protected override void OnUpdate()
    {
        UpdateRecord.Touch();
        // Comes before the frame's costs are written, since it moves the last drawing cost aside
        // and sets the others to 0.
        KXFrameCostBoard.Clear();
        RefreshMemory();
    }

    protected override void OnLateUpdate()
    {
        lateUpdate = KXUtilsEx.ElaspsedThisFrame;
        // Routines have their own figure, so their time is taken out: 0.008 s elapsed with 0.003 s
        // of routines leaves 0.005.
        KXFrameCostBoard.PreRenderCost = lateUpdate - KXFrameCostBoard.KXCoutineCost;
        // The time was noted before this call, so what the listeners spend counts towards
        // RenderCost.
        LateUpdated?.Invoke();
    }

    protected override void OnAppPause(bool paused)
    {
        if (logChanges)
            logger.Success("OnAppPause({0})", paused);
        Switch(paused);
    }

    /// <summary>A desktop never pauses a game: whoever looks at another window has left it.</summary>
    protected override void OnAppFocus(bool focused)
    {
        // In the editor, focus moves whenever the developer clicks another window, so without the
        // option it is ignored, with one warning per instance.
        if (KXEngineEnv.IsEditor && !switchInEditor)
        {
            if (!warnedInEditor)
                Mini.Warn("编辑器下没有 FireAppSwitchEventInEditor，不会产生AppSwitch消息。");
            warnedInEditor = true;
            return;
        }
        if (logChanges)
            logger.Success("OnAppFocus({0})", focused);
        // On Android only OnAppPause decides; elsewhere losing focus counts as a pause.
        if (KXEngineEnv.Platform != (int)EnginePlatform.Android)
            Switch(!focused);
    }

    protected override void OnAppQuit() => ApplicationEventHub.InvokeWhenAppExit();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        AdvBootLogger.Trace("KXSharedMB#{0}销毁", seq);
    }

    private void Switch(bool paused)
    {
        // Pause and focus may both report the same change; only the first gets through, so
        // listeners hear each change once.
        if (paused == AppPaused)
            return;
        AppPaused = paused;
        if (paused)
        {
            lastPause = SharedG.TS;
            ApplicationEventHub.InvokeWhenAppSwitchedToBK();
        }
        else
        {
            // Reached only after a switch to the background, because AppPaused starts as false;
            // the listeners get the time spent away.
            ApplicationEventHub.InvokeWhenAppSwitchedToFG(lastPause == 0 ? 0 : SharedG.SinceSF(lastPause));
        }
        // Sent in both directions, after the event for the single direction.
        ApplicationEventHub.InvokeWhenAppSwitchedToBK(paused);
    }

    private IEnumerator EndFrames()
    {
        while (true)
        {
            // Resumes once the frame is drawn. With 0.014 s elapsed and 0.008 at the late update,
            // RenderCost becomes 0.006.
            yield return Wait.EndOfFrame;
            KXFrameCostBoard.RenderCost = KXUtilsEx.ElaspsedThisFrame - lateUpdate;
            KXFrameCostBoard.Trigger();
        }
    }

    private static void RefreshMemory()
    {
        if (!KXSharedMBConfig.EnableRefreshSystemMem)
            return;
        MWDevHelper.WarnOnce("[自动刷新AliLog系统内存] 被启用");
        // The setting is in seconds and the cache age in milliseconds: 3600 becomes 3600000.
        // Called each frame, it relies on that cache to avoid measuring each time.
        var memory = PhoneMemUtils.GetUsedMemComplexCached(KXSharedMBConfig.RefreshAliLogSystemMemSeconds * 1000.0);
        // A failed measurement is stored as 0, replacing the earlier figure.
        CurrentMemHolder.Value = memory.Success ? AbstractMemUtils.MB(memory.PrivateDirty) : 0;
    }
}

/// <summary>How often the memory figure of the cloud log is measured anew, if at all.</summary>
public static class KXSharedMBConfig
{
    public static bool EnableRefreshSystemMem { get; set; }
    public static int RefreshAliLogSystemMemSeconds { get; set; } = 3600;
}

/// <summary>Carries the routines of the framework: delayed calls, downloads, probes.</summary>
[KXInitOnBoot(4096), KXExcludeFromScan]
public sealed class KXActionMB : SingletonMB<KXActionMB, KXActionMB>
{
    /// <summary>Makes it before anybody delays something.</summary>
    public static void WarmUp() => OnPlayInvoker.DoIfPlayAndRegister(static () => Instance.Warmup());

    /// <summary>
    /// Empty because reading Instance in WarmUp is what brings the object into being.
    /// </summary>
    public void Warmup() { }
}

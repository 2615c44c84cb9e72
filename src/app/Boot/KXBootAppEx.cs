using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Boots the framework for this game, once. A boot that failed stays failed.</summary>
public static class KXBootAppEx
{
    private static readonly IKXLogger logger = DefaultLogger.Booter;
    private static readonly KXInterlockedBool _OnPlayInvoked = new();
    private static readonly OneTimeRunHelper _OTRH = new(), _OTRH0 = new();

    private static readonly RunWhenExitEditMode _ = RunWhenExitEditMode.Create(static () =>
    {
        AdvBootLogger.Trace("KXBootAppEx运行状态清零");
        _OnPlayInvoked.Exit();
    });

    /// <summary>What ended the boot, if it failed.</summary>
    public static Exception? Exception => _OTRH.Exception;

    /// <summary>The framework is up. Throws what ended the boot.</summary>
    public static bool Ready => Exception is { } e ? throw new InvalidOperationException("Boot异常", e) : _OTRH.Runned;

    /// <summary>
    /// Right after the start, before any scene: whoever needs the framework from now on gets this game's. A file of a second folder
    /// of options keeps it out until somebody boots it.
    /// </summary>
    public static void ComplexBindPrepareA()
    {
        const string marker = "_KXRuntimeOptions2/No_KXFrameWork";
        if (!File.Exists(Path.Combine(KXAppEngine.PersistentDataPath, marker)) && !File.Exists(marker))
            ComplexBindPrepare("ComplexBindPrepareA");
    }

    public static void ComplexBindPrepare(string reason)
    {
        PlatformAware.ResetMainThreadId();
        if (_OnPlayInvoked.TryEnter())
            ApplicationEventHub.InvokeWhenStartPlay();
        _OTRH0.TryRunOnce(() =>
        {
            Mini.Success("手工Boot流程被设置: InDevice [by KXBootAppEx @{0}]", reason);
            // Its threads start with the first delay that needs them.
            HighResolutionTimerDefaultConfig.Enable = true;
            BootLoaderConfig.ManulBootAction = static () =>
            {
                TolvarCenter.BootDefault();
                Dynamic.EngineAC.Link();
                OrderedManualBootLoader.Do();
            };
            EngineLogStackSusppress.Do();
            Container.AutoBoot = true;
            if (KXRuntimeOptions.Has("LOG_MINI_COMPLEX", false))
                Mini.LogFormat = "{0}{1}{2}@T{3:D3} {4}";
        }, static () => AdvBootLogger.Trace("ComplexBindPrepare 跳过"));
    }

    /// <summary>Returns when the framework is up.</summary>
    public static void ComplexBind(string reason) => _OTRH.TryRunOnce(
        () =>
        {
            try
            {
                Boot(reason);
            }
            catch (Exception e)
            {
                DefaultLogger.One.Fatal(e, "Boot异常");
                throw;
            }
            if (KXRuntimeOptions.Has("Log_DisabledByServer") && !KXRuntimeOptions.Has("Log_ForceConsole"))
            {
                logger.Info("◎◎◎◎控制台日志被服务端隐藏◎◎◎◎");
                EngineConsole.Enabled = false;
            }
        },
        static () => AdvBootLogger.Trace("ComplexBind 跳过"));

    /// <summary>Runs at once, or in the first frame in which the framework is up.</summary>
    public static void OnReady(Action action)
    {
        if (Ready)
            action();
        else
            KXActionMB.Instance.StartRoutine(ReadyAsync(action));
    }

    /// <summary>Waits for the framework and then runs the action, as a routine.</summary>
    public static IEnumerator ReadyAsync(Action action)
    {
        while (!Ready)
            yield return null;
        action();
    }

    private static void Boot(string reason)
    {
        ComplexBindPrepare(reason);
        if (BootLoader.Toucher.Inited)
        {
            logger.Info("底层已经初始化完成[{0}:{1}]", BootLoader.Toucher.TouchStatus, BootLoader.Toucher.TouchAge);
            return;
        }
        var start = SharedG.TS;
        BootLoader.Toucher.Do("KXBootAppEx");
        logger.Info("底层运行时初始化耗时 {0}, Age {1}", SharedG.SinceStr(start), SharedG.FromBoot);
    }
}

/// <summary>Boots the framework in a scene that is tried by itself.</summary>
[Engine.OwnContent]
public sealed class MWBehaviourScript : Engine.Component
{
    protected override void OnWake() => KXBootAppEx.ComplexBind($"{nameof(MWBehaviourScript)}.{nameof(OnWake)}");
}

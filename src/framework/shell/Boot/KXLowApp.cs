namespace KXFrameWork.Common;

/// <summary>Boots this layer alone, for programs that are no whole game. It takes the option "LowApp".</summary>
public static class KXLowApp
{
    private static readonly OneTimeRunHelper once = new();

    public static void SetupManualBootActionA() => SetupManualBootAction("SetupManualBootActionA");

    public static void SetupManualBootAction(string reason)
    {
        if (KXEngineEnv.IsEditor || !KXRuntimeOptions.Has("LowApp"))
            return;
        once.TryRunOnce(() =>
        {
            Mini.Success("手工Boot流程被设置: InDevice [by KXLowApp @{0}]", reason);
            BootLoaderConfig.ManulBootAction = static () =>
            {
                Dynamic.EngineLow.Link();
                OrderedManualBootLoader.Do();
            };
            BootLoader.Toucher.Do(nameof(KXLowApp));
        });
    }
}

namespace KXFrameWork.Common;

/// <summary>Looks for a new configuration at the start, and later if options ask for it.</summary>
[KXInitOnBoot(4098), KXExcludeFromScan]
public static class KXRemoteConfigBooter
{
    public static bool Enable_Do() =>
        !KXRemoteConfigUpdater._DisableRemote && The<IKXRemoteConfigBooterArgs>.May is { EnableRemoteConfig: true };

    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(DoInner);

    private static void DoInner()
    {
        var args = The<IKXRemoteConfigBooterArgs>.One;
        (KXRemoteIceConfig.ConfigURL, KXRemoteIceConfig.ConfigURL4Device) = (args.RemoteConfigURL, args.RemoteConfigURL4Device);
        if (args.GetUserNameFunc is { } userName)
            Container.Register<Func<string>>(KXRemoteConfig.UserNameFunctionName, _ => userName, ReuseScope.Container, null);
        Update(skipLocal: false);
        ApplicationEventHub.onResumed += static _ => UpdateIf("RemoteConfig_RefreshWhen_AppResumed");
        ApplicationEventHub.OnMainSceneLoaded += static first =>
        {
            if (!first)
                UpdateIf("RemoteConfig_RefreshWhen_MainSceneReLoaded");
        };
    }

    private static void UpdateIf(string option)
    {
        if (KXRuntimeOptions.Has(option))
            Update(skipLocal: true);
    }

    private static void Update(bool skipLocal) => KXActionMB.Instance.StartRoutine(KXRemoteConfigUpdater.UpdateFromServerAsync(skipLocal));
}

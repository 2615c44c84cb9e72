using Corvane.ResourceManager;
using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Shows for a moment what makes this build or this device special, so that a picture of a fault tells it. Most players see nothing.</summary>
[KXInitOnBoot(2048), KXExcludeFromScan]
public static class SpecialVersionBooter
{
    private const float Seconds = 10;

    private static readonly IKXLogger _Logger = DefaultLogger.Booter;
    private static int _DataSeq = -1, _ShowSeq = -1;

    public static void Do()
    {
        ApplicationEventHub.OnExit += KXSpecialVersionInfo.Reset;
        OnPlayInvoker.DoIfPlayAndRegister(Fill);
        ApplicationEventHub.OnMainSceneLoadedFirstTime += ShowIf;
        ApplicationEventHub.onResumed += static _ =>
        {
            _ShowSeq = -1;
            ShowIf();
        };
    }

    public static void AddAndShow(string text)
    {
        if (KXSpecialVersionInfo.Add(text))
            _DataSeq++;
        ShowIf();
    }

    public static void RemoveStartAndShow(string prefix)
    {
        if (KXSpecialVersionInfo.RemoveStart(prefix))
            _DataSeq++;
        ShowIf();
    }

    /// <summary>What the build and the device say.</summary>
    public static void Fill()
    {
        AddIf(PlatformAware.IsEditor && ResourceLoaderConfig.LoadFromABAlways, "流资");
        var watermark = KXEngineEnv.GetRuntimeConfig("watermark");
        AddIf(watermark.Visible(), watermark!);
        AddIf(KXEngineEnv.IsRuntimeConfig("development_build"), "DEV");
        if (HotPatchTestConfig.DisableHotPatch)
            KXSpecialVersionInfo.Add("禁更");
        else
            AddIf(KXEngineEnv.IsRuntimeConfig("hotpatch_test_in_app"), "测更");
        AddIf(WebHostPortHelper.CanRunByConfigInDevice() && !KXWebHostDefaultServer.Running, WebHostBooter.Allowed);
        // Everybody can put files there. Only that somebody did is special.
        AddIf(HotPatchTestConfig.ManualHotPatchEnabled && KXEngineEnv.ManualHotPatchFolder.GetTopFiles().Length > 0, "有手更");
        AddIf(The<IResourceLoaderArgs>.May?.NoPublicMod == true && ModPathHelper.AllModNamesRuntime.Count > 0, "MOD");
        _DataSeq++;
    }

    /// <summary>If it has changed since it was last seen.</summary>
    public static void ShowIf()
    {
        if (_DataSeq == _ShowSeq)
            return;
        _ShowSeq = _DataSeq;
        if (KXSpecialVersionInfo.Count == 0)
            return;
        // Each mark is there once, so the versions come with the first one.
        if (The<IHasAppVersionKey>.May?.AppVersionKey is { } version)
            KXSpecialVersionInfo.Append(version);
        if (KXSpecialVersionInfo.Append(KXBasic.KXVersion))
        {
            _Logger.Warn("当前运行的是特别版本 [{0}]", KXSpecialVersionInfo.Info);
            KXAppComplexInfoHolder.Info.DevelopMsg = KXSpecialVersionInfo.Info;
        }
        ScreenLabel.Instance.Show(KXSpecialVersionInfo.Info, Color.Red, Seconds);
    }

    private static void AddIf(bool condition, string text)
    {
        if (condition)
            KXSpecialVersionInfo.Add(text);
    }
}

/// <summary>A step for those who need one that does nothing.</summary>
public static class OstrelBooter
{
    public static void Do() { }
}

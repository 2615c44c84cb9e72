using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The switches of hot patches: files that replace shipped ones.</summary>
public static class HotPatchTestConfig
{
    /// <summary>Nothing is downloaded.</summary>
    public static bool DisableHotPatch { get; } = KXEngineEnv.IsRuntimeConfig("hotpatch_disabled") || KXRuntimeOptions.Has("HotPatch_Disabled");

    /// <summary>What somebody put into the folder for it counts before anything else.</summary>
    public static bool ManualHotPatchEnabled { get; set; } =
        KXEngineEnv.IsRuntimeConfig("hotpatch_manual") || KXRuntimeOptions.Has("HotPatch_ManualEnabled");

    /// <summary>Tests the download with made-up patches: "normal", or another word for one that fails. Null for none.</summary>
    public static string? ForceHotPatchTestInAppMode { get; } =
        !KXEngineEnv.IsEditor ? PlatformAware.EngineContext ? PlatformImpl.Host.PackagedText("KXFrameWork/hotpatchtestinapp") : null
        : KXEngineEnv.ConfigPath.Sub("hotpatch_test_error").ExistsAsFile() ? "error"
        : KXEngineEnv.ConfigPath.Sub("hotpatch_test_normal").ExistsAsFile() ? "normal"
        : null;
}

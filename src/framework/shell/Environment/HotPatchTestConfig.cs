using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The switches of hot patches: files that replace shipped ones.</summary>
public static class HotPatchTestConfig
{
    /// <summary>The text that packs <see cref="ForceHotPatchTestInAppMode"/> with a game.</summary>
    public const string ForceHotPatchTestInAppTagKey = "KXFrameWork/hotpatchtestinapp";

    public const string ForceHotPatchTestInAppTagPath = ForceHotPatchTestInAppTagKey + ".txt";

    /// <summary>Nothing is downloaded.</summary>
    public static bool DisableHotPatch { get; } = KXEngineEnv.IsRuntimeConfig("hotpatch_disabled") || KXRuntimeOptions.Has("HotPatch_Disabled");

    /// <summary>What somebody put into the folder for it counts before anything else.</summary>
    public static bool ManualHotPatchEnabled { get; set; } =
        KXEngineEnv.IsRuntimeConfig("hotpatch_manual") || KXRuntimeOptions.Has("HotPatch_ManualEnabled");

    /// <summary>While it exists, authors test the download, and so do the games that they build.</summary>
    public static string ForceHotPatchTestInAppTagFile { get; } = KXEngineEnv.ConfigPath.Sub("hotpatch_test_in_app");

    /// <summary>Beside the other, it chooses the server with faults.</summary>
    public static string ForceHotPatchTestInAppErrorModeTagFile { get; } = KXEngineEnv.ConfigPath.Sub("hotpatch_test_in_app_error_mode");

    /// <summary>Authors use patches, too, if the current folder asks for it.</summary>
    public static bool HotFixInEditor => "data/KXConfigTable/hotfix_in_editor".ExistsAsFile();

    /// <summary>Tests the download with made-up patches: "normal", or another word for one that fails. Null for none.</summary>
    public static string? ForceHotPatchTestInAppMode =>
        !KXEngineEnv.IsEditor ? PlatformAware.EngineContext ? PlatformImpl.Host.PackagedText(ForceHotPatchTestInAppTagKey) : null
        : !ForceHotPatchTestInAppTagFile.ExistsAsFile() ? null
        : ForceHotPatchTestInAppErrorModeTagFile.ExistsAsFile() ? "error"
        : "normal";

    /// <summary>Packs the author's choice for a build, and tells whether it has changed.</summary>
    public static bool WriteForceHotPatchTestInAppTagToResources()
    {
        var packed = KXEngineEnv.ResourcesPath.Sub(ForceHotPatchTestInAppTagPath);
        if (ForceHotPatchTestInAppMode is { } mode)
        {
            if (packed.SafeReadAllText() == mode)
                return false;
            KXUtils.Log("启用ForceHotPatchTestInAppMode：[{0}]，生成资源文件。", mode);
            packed.WriteAllText(mode);
            return true;
        }
        if (!packed.ExistsAsFile())
            return false;
        KXUtils.Log("禁用ForceHotPatchTestInAppMode, 删除资源文件。");
        File.Delete(packed);
        return true;
    }
}

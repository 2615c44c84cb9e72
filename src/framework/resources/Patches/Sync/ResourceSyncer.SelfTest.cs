/*
 * Lets a build test its own update path with made-up patches. PrepareSelfTest puts a fake bundle
 * into the version before the sync, which then treats it like a real one; CheckSelfTest looks at
 * the result afterwards and removes the traces. The static selfTest links the two and is null when
 * no test runs. Both turn callbacks of routines into awaited tasks.
 */
namespace Corvane.ResourceManager;

// Made-up patches, for builds that test whether updates arrive.
internal sealed partial class ResourceSyncer
{
    private static IHotPatchSelfTest? selfTest;

    /// <summary>False when the test can't begin; the game ends then.</summary>
    private async Task<bool> PrepareSelfTest(IGameVersionInfo version)
    {
        if (HotPatchTestConfig.ForceHotPatchTestInAppMode is not { } mode || ResourceSyncerFactory.SelfTest is not { } make)
            return true;
        // Real patches come first: the test is skipped and the game goes on with them.
        if (!version.patches.NoPatch())
        {
            _Logger.Warn("因为目前有真正的HotFix，因此无法进行强制HotFix测试。");
            return true;
        }
        _Logger.Warn(mode == "normal" ? "启动HotFix自动测试：正常模式。" : "启动HotFix自动测试：错误模式。");
        selfTest = make(mode);
        (ResourceSynerConfig.UnitTestMode, ResourceSynerConfig.UnitTestPlatform) = (true, KXEngineEnv.CurrentBuildTarget);
        // The first callback ends the wait and later ones are ignored; without any callback the
        // wait doesn't end.
        var prepared = new TaskCompletionSource<(IPatchBundle? Bundle, string Message)>();
        _Context!.StartRoutine(selfTest.PrepareFakeHotPatch((bundle, message) => prepared.TrySetResult((bundle, message))));
        var (bundle, message) = await prepared.Task;
        if (bundle is not null)
        {
            version.patches = bundle;
            return true;
        }
        Fail("严重自测错误", "[{0}]: HotFix自测失败，请联系程序员MW。按确定键关闭程序。".f(message));
        return false;
    }

    /// <summary>False when what arrived isn't what was sent; the game ends then.</summary>
    private async Task<bool> CheckSelfTest()
    {
        if (selfTest is null)
            return true;
        var seen = new TaskCompletionSource<(bool Ok, string Message)>();
        _Context!.StartRoutine(selfTest.CheckAfterHotPatched((ok, message) => seen.TrySetResult((ok, message))));
        var (ok, message) = await seen.Task;
        if (!ok)
        {
            Fail(message, "[{0}]: HotFix自测失败，请联系程序员。按确定键退出游戏。".f(message));
            return false;
        }
        // Nothing of it may be used.
        _GameVersionInfo.patches = null;
        // Comes after the bundle is taken out, so that the hot patch state starts again without
        // it.
        HotPatch.ColdInit(_GameVersionInfo, "NA", "NA");
        InstalledPatches.Clear();
        selfTest = null;
        (ResourceSynerConfig.UnitTestMode, ResourceSynerConfig.UnitTestPlatform) = (false, null);
        return true;
    }

    /// <summary>
    /// Returns at once; the game ends when the player presses the button. Callers return false so
    /// that the game doesn't go on meanwhile.
    /// </summary>
    private void Fail(string message, string text)
    {
        _Context!.OnSelfTestError(this, message);
        _Context.ShowMessageBox("严重错误", text, Color.White, static () => KXUtilsEx.ExitApp(), "确认");
    }
}

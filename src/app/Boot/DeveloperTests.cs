using System.Runtime.CompilerServices;
using Corvane.ResourceLoader.Tests;
using Corvane.ResourceManager;

namespace QinglanValley;

/// <summary>Self-tests on a player's device: see docs/selftests.md.</summary>
internal static class DeveloperTests
{
    /// <summary>Only a file in the folder of options, or a port for developers, loads their library.</summary>
    public static void LinkIfAsked()
    {
        var args = The<IWebHostArgs>.One;
        if (args.KXWebHostRPCDemoPort != 0 || args.WebHostDefaultServerPort?.Invoke() is > 0
            || Directory.Exists(KXRuntimeOptions.Folder) && Directory.EnumerateFiles(KXRuntimeOptions.Folder, "Fixture_*").Any())
            Link(args.KXWebHostRPCDemoPort);
        if (HotPatchTestConfig.ForceHotPatchTestInAppMode is not null)
            TestUpdates();
    }

    private static void TestUpdates() => ResourceSyncerFactory.SelfTest = static mode => HotPatchTestInApp.ForMode(mode);

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Link(uint demoPort)
    {
        SelfTests.SelfTestBooter.Link(demoPort);
        DorrinTolvarDefault.AddTypes(typeof(KXFrameWork.Demo.AppDemoRpc), typeof(KXFrameWork.Scut.RPC.DemoTypeTestOnly));
    }
}

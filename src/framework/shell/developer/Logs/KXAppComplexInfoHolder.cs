using KXFrameWork.WebHost;

namespace KXFrameWork.Common;

public static class KXAppComplexInfoHolder
{
    private static bool isFilled;

    public static KXAppComplexInfo Info { get; } = new() { PhoneMemInfo = new() };

    /// <summary>What stays the same while the game runs.</summary>
    private static void Fill()
    {
        isFilled = true;
        Info.DeviceId = PlatformAware.DeviceId;
        Info.SysUser = PlatformAware.SysUser;
        Info.KXVersion = KXCommon.FullVersion;
        Info.SysInfoSimple = PlatformAware.DeviceSimpleInfo;
        Info.DeviceInfo = KXCommon.GetDeviceInfo();
        Info.AppName = KXEngineEnv.ProductName;
        Info.StartCount = AppRunCountHolder.Value;
        Info.BuildInfo = KXEngineEnv.CurrentBuildSysInfo;
        Info.AotCode = PlatformAware.UsingAheadOfTime;
        Info.DevelopMsg = KXSpecialVersionInfo.Info;
        Info.PersistentDataPath = KXEngineEnv.PersistentDataPath;
    }

    internal static void Update()
    {
        if (!isFilled)
            Fill();
        Info.PhoneMemInfo = PhoneMemUtils.GetUsedMemComplex();
        Info.GameUser = Solo<IPelixArgs>.One?.GetUserNameFunc?.Invoke();
        Info.AppPubSN = AppPubSNHolder.Value;
        Info.WebHostRPCIn = KXWebHostRPCService.CallCount;
        Info.WebHostRPCOut = KXWebHostRPCClient.CallCount;
        Info.PBBoostInfo = Solo<IDefaultProtobufBooster>.One?.Usage;
    }
}

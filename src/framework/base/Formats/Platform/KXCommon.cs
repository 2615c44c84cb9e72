namespace KXFrameWork.Common;

/// <summary>What the program and its machine are, in texts for people.</summary>
public abstract class KXCommon : PlatformAware
{
    /// <summary>The version of this library.</summary>
    public const string CPVer = "2021-0512Tolvar多参数";

    public const string BasicFullVersion = $"MLib[{KXBasic.KXVersion} {KXBasic.VersionLong}] CrossPlatform[{CPVer}]";

    /// <summary>With a line for each part.</summary>
    public static readonly string BasicFullVersionML = BasicFullVersion.Replace("] ", "]\r\n", StringComparison.Ordinal);

    public static string FullVersion => Solo<IKnowKXDynamicVersion>.One?.KXDynamicVersion ?? BasicFullVersion;
    public static string FullVersionML => Solo<IKnowKXDynamicVersion>.One?.KXDynamicVersionML ?? BasicFullVersionML;
    public static string KXShortVersion => Platform.KXShortVersion;
    public static string KXVersion => Platform.KXVersion;
    public static string FromBoot => SharedG.FromBoot;

    private static IKXPlatformSupport Platform => The<IKXPlatformSupport>.One;

    public static string GetDeviceId() => DeviceId;
    public static string GetDeviceInfo() => Platform.GetDeviceInfo();
    public static string GetConnectionType() => Platform.GetConnectionType();
    public static bool Open(string file) => Platform.Open(file);

    public static uint CreateProcessWaitExit(string workingFolder, string fileName, string args) =>
        Platform.CreateProcessWaitExit(workingFolder, fileName, args);
}

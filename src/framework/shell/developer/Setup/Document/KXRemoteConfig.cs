namespace KXFrameWork.Common;

/// <summary>What the remote configuration says of the game service.</summary>
public static class KXRemoteConfig
{
    public const string UserNameFunctionName = "KXFrameWork.Common.KXRemoteConfigDTO.UserNameFunctionName";

    public static string GameServiceIP { get; set; } = KXEngineEnv.GetRuntimeConfig("gameservice")?.Trim() ?? "127.0.0.1";
    public static ushort GameServicePort { get; set; } = 10006;
    public static int RoundCount { get; set; } = 200;
    public static int MSPerRound { get; set; } = 50;
    public static bool InvokeWhenUserChanged { get; set; }
    public static bool InvokeWhenBattleStarted { get; set; }
    public static double MinIntervalMinutes { get; set; } = 1;
    public static double AndroidMinEnableSystemMemoryGB { get; set; } = 2;
    public static double AppleMinEnableSystemMemoryGB { get; set; } = 0.9;
    public static int MinCoreRunningSeconds { get; set; } = 5;
    public static double MaxConfigTableLoadSeconds { get; set; } = PlatformAware.UsingAheadOfTime == true ? 5 : 8;
    public static bool BW_CoreModMD5SlowMode { get; set; }
    public static bool BW_CoreModMD5IncludeMap { get; set; }

    public static string CreateAsGuestURL => "http://{0}:{1}/Room/CreateAsGuest".f(GameServiceIP, GameServicePort);

    public static double MinEnableSystemMemoryGB =>
        PlatformAware.TargetPlatform == PlatformKind.Android ? AndroidMinEnableSystemMemoryGB : AppleMinEnableSystemMemoryGB;
}

using Corvane.ResourceManager;
using KXFrameWork.Net;
using KXFrameWork.Scut;

namespace KXFrameWork.Common;

/// <summary>Gives the libraries what the remote configuration says of them.</summary>
internal static class RemoteSettings
{
    public static void Apply(KXRemoteConfigDTO config)
    {
        SetGameService(config);
        SetLinks(config);
        SetPatches(config);
        SetMods(config);
    }

    private static void SetGameService(KXRemoteConfigDTO config)
    {
        if (config.GameServiceIP.Visible())
            KXRemoteConfig.GameServiceIP = config.GameServiceIP;
        Set(config.GameServicePort, static port => KXRemoteConfig.GameServicePort = port);
        KXRemoteConfig.RoundCount = config.RoundCount;
        KXRemoteConfig.MSPerRound = config.MSPerRound;
        KXRemoteConfig.InvokeWhenBattleStarted = config.InvokeWhenBattleStarted;
        KXRemoteConfig.InvokeWhenUserChanged = config.InvokeWhenUserChanged;
        KXRemoteConfig.MinIntervalMinutes = config.MinIntervalMinutes;
        KXRemoteConfig.AndroidMinEnableSystemMemoryGB = config.AndroidMinEnableSystemMemoryGB;
        KXRemoteConfig.AppleMinEnableSystemMemoryGB = config.AppleMinEnableSystemMemoryGB;
        KXRemoteConfig.MinCoreRunningSeconds = config.MinCoreRunningSeconds;
        KXRemoteConfig.MaxConfigTableLoadSeconds = config.MaxConfigTableLoadSeconds;
    }

    private static void SetLinks(KXRemoteConfigDTO config)
    {
        Set(config.MinMTU, static bytes => KXUDPPingHelperConfig.MinMTU = bytes);
        Set(config.MaxMTU, static bytes => KXUDPPingHelperConfig.MaxMTU = bytes);
        Set(config.MinAppSendRecvLogMemSize, static bytes => KCPGlobalOptions.MinAppSendRecvLogMemSize = bytes);
        Set(config.MinSegLogMemSize, static bytes => KCPGlobalOptions.MinSegLogMemSize = bytes);
        Set(config.MinUdpRcvLogMemSize, static bytes => KCPGlobalOptions.MinUdpRcvLogMemSize = bytes);
        Set(config.RecvWindow, static segments => KCPGlobalOptions.RecvWindow = segments);
        Set(config.SndWindow, static segments => KCPGlobalOptions.SndWindow = segments);
        Set(config.FastResend, static later => KCPGlobalOptions.FastResend = later);
        Set(config.ACKFlushInterval, static ms => KCPGlobalOptions.ACKFlushIntervalClient = ms);
        KCPGlobalOptions.OverrideAckFlushIntervalSvrFromClient = config.ACKFlushIntervalSvr is not null;
        Set(config.ACKFlushIntervalSvr, static ms => KCPGlobalOptions.ACKFlushIntervalSvr = ms);
        Set(config.ClientUDPBufferSize, static bytes => KCPGlobalOptions.ClientUDPBufferSize = bytes);
        Set(config.ForcedMTU, static bytes => KCPGlobalOptions.ForcedUDPMTU = KXUDPPingHelperConfig.Passable((int)Math.Min(bytes, int.MaxValue)));
        Set(config.EnableMTUPing, static on => KCPGlobalOptions.EnableMTUPing = on);
        KCPGlobalOptions.KCPSumUploadHost = config.KCPSumUploadHost ?? KCPGlobalOptions.KCPSumUploadHost;
        Set(config.KCPLazySeconds, static seconds => KCPGlobalOptions.MaxTimeNoData = TimeSpan.FromSeconds(seconds));
        Set(config.SockConnTimeout, static ms => SocketConnectConfig.ConnectTimeout = Math.Clamp(ms, 5000, 20_000));
    }

    private static void SetPatches(KXRemoteConfigDTO config)
    {
        Set(config.ResourceSyner_DisableNewMethod, static off => ResourceSynerConfig.DisableNewMethod = off);
        Set(config.ResourceSyner_TimeOutSpeed, static speed => ResourceSynerConfig.TimeOutSpeed = speed);
        Set(config.ResourceSyner_TimeOutMS, static ms => ResourceSynerConfig.TimeOutMS = ms);
        Set(config.ResourceSyner_SpeedIntervalMS, static ms => ResourceSynerConfig.SpeedIntervalMS = ms);
        Set(config.ResourceSyner_SpeedIntervalDelayMS, static ms => ResourceSynerConfig.SpeedIntervalDelayMS = ms);
        Set(config.ResourceNotFoundAsWarn, static warn => ResourceLoaderConfig.NotFoundAsWarn = warn);
        Set(config.MD5Cache_Disabled, static off => HotPatchMD5LocalCacheConfig.Disabled = off);
        Set(config.MD5Cache_NoSave, static off => HotPatchMD5LocalCacheConfig.NoSave = off);
        Set(config.MD5Cache_MaxHours, static hours => HotPatchMD5LocalCacheConfig.MaxHours = hours);
        Set(config.MD5Cache_MaxUseCount, static count => HotPatchMD5LocalCacheConfig.MaxUseCount = count);
        Set(config.EnableManualHotPatch, static on => HotPatchTestConfig.ManualHotPatchEnabled = on);
    }

    private static void SetMods(KXRemoteConfigDTO config)
    {
        Set(config.DisableModManagerMD5Check, static off => ResourceLoaderConfig.DisableModManagerMD5Check = off);
        Set(config.ModManagerMD5CheckSlowMode, static slow => ResourceLoaderConfig.ModManagerMD5CheckSlowMode = slow);
        Set(config.RemoveExtraWhenCheckMOD5MD5OK, static remove => ResourceLoaderConfig.RemoveExtraWhenCheckMOD5MD5OK = remove);
        Set(config.BW_CoreModMD5SlowMode, static slow => KXRemoteConfig.BW_CoreModMD5SlowMode = slow);
        Set(config.BW_CoreModMD5IncludeMap, static include => KXRemoteConfig.BW_CoreModMD5IncludeMap = include);
    }

    private static void Set<T>(T? value, Action<T> set) where T : struct
    {
        if (value is { } given)
            set(given);
    }
}

using System.Text;

namespace KXFrameWork.Common;

/// <summary>
/// What operators say to an installed game. A key that is missing leaves things as they are, except for the plain numbers and
/// switches of the game service, which it sets to nothing.
/// </summary>
public sealed record KXRemoteConfigDTO
{
    /// <summary>Clears all options and does nothing else.</summary>
    public bool SkipAndClearSavedOptions { get; init; }

    /// <summary>Clears all options, and writes the names of device and addresses that stand in <see cref="OptionsEx"/>.</summary>
    public bool SkipAndKeepExOnly { get; init; }

    // Links to battle rooms.

    public uint? ForcedMTU { get; init; }
    public int? MinMTU { get; init; }
    public int? MaxMTU { get; init; }

    // The game service.

    public string? GameServiceIP { get; init; }
    public ushort? GameServicePort { get; init; }
    public int RoundCount { get; init; }
    public int MSPerRound { get; init; }
    public bool InvokeWhenBattleStarted { get; init; }
    public bool InvokeWhenUserChanged { get; init; }
    public double MinIntervalMinutes { get; init; }
    public double AndroidMinEnableSystemMemoryGB { get; init; }
    public double AppleMinEnableSystemMemoryGB { get; init; }
    public int MinCoreRunningSeconds { get; init; }
    public double MaxConfigTableLoadSeconds { get; init; }

    // Links again.

    public int? MinAppSendRecvLogMemSize { get; init; }
    public int? MinSegLogMemSize { get; init; }
    public int? MinUdpRcvLogMemSize { get; init; }
    public int? RecvWindow { get; init; }
    public int? SndWindow { get; init; }
    public uint? FastResend { get; init; }
    public uint? ACKFlushInterval { get; init; }
    public uint? ACKFlushIntervalSvr { get; init; }
    public int? ClientUDPBufferSize { get; init; }
    public bool? EnableMTUPing { get; init; }
    public string? KCPSumUploadHost { get; init; }
    public int? KCPLazySeconds { get; init; }

    // Patches.

    public bool? ResourceSyner_DisableNewMethod { get; init; }
    public int? ResourceSyner_TimeOutSpeed { get; init; }
    public int? ResourceSyner_TimeOutMS { get; init; }
    public int? ResourceSyner_SpeedIntervalMS { get; init; }
    public int? ResourceSyner_SpeedIntervalDelayMS { get; init; }
    public bool? ResourceNotFoundAsWarn { get; init; }
    public bool? MD5Cache_Disabled { get; init; }
    public bool? MD5Cache_NoSave { get; init; }
    public int? MD5Cache_MaxHours { get; init; }
    public int? MD5Cache_MaxUseCount { get; init; }

    // The options of this device.

    /// <summary>Deletes the options, but not files whose name begins with "-".</summary>
    public bool? ClearOptions { get; init; }

    /// <summary>Deletes everything in the folder of options.</summary>
    public bool? ClearOptionsFolder { get; init; }

    public int? WebHostPort { get; init; }
    public bool? EnableManualHotPatch { get; init; }

    /// <summary>Options with a text, and commands: see <see cref="FileCommands"/>.</summary>
    public Dictionary<string, string?>? OptionsEx { get; init; }

    /// <summary>Are switched on.</summary>
    public List<string>? Options { get; init; }

    /// <summary>Are switched off.</summary>
    public List<string>? UnOptions { get; init; }

    public string? Version { get; init; }
    public int? SockConnTimeout { get; init; }

    // For an IRoomNetConfigRunner.

    public int? RoomNet_MaxUdpPerBatchSend { get; init; }
    public int? RoomNet_TrafficStatsLogIntervalSeconds { get; init; }
    public bool? RoomNet_LogTrafficStats { get; init; }
    public bool? RoomNet_LogEvents { get; init; }
    public bool? RoomNet_LogWarnEvents { get; init; }
    public byte? RoomNet_QuickResendAttempts { get; init; }
    public int? RoomNet_SentCountAllowance { get; init; }
    public int? RoomNet_TimePingInterval { get; init; }
    public int? RoomNet_MinLogSendOKRetryCount { get; init; }
    public bool? RoomNet_TmpDisableBKUpdateInRoomNetLoopAppLevel { get; init; }
    public int? RoomNet_BKUpdateIntervalMS { get; init; }
    public bool? RoomNet_KeepPingInRoom { get; init; }
    public int? RoomNet_PingInRoomInterval { get; init; }
    public int? RoomNet_PingInRoomSize { get; init; }
    public string? RoomNet_DebugLoggerFormat { get; init; }
    public List<string>? RoomNet_ServerCanPing { get; init; }

    // Mods.

    public bool? DisableModManagerMD5Check { get; init; }
    public bool? ModManagerMD5CheckSlowMode { get; init; }
    public bool? RemoveExtraWhenCheckMOD5MD5OK { get; init; }
    public bool? BW_CoreModMD5SlowMode { get; init; }
    public bool? BW_CoreModMD5IncludeMap { get; init; }

    /// <exception cref="System.Text.Json.JsonException">It is no such document: a value of another kind is enough.</exception>
    public static KXRemoteConfigDTO Read(ReadOnlySpan<byte> json) =>
        Encoding.UTF8.GetString(json.StartsWith(Encoding.UTF8.Preamble) ? json[3..] : json).FromJsonU<KXRemoteConfigDTO>()
        ?? throw new InvalidDataException("远程配置文件是空的");
}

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

/// <summary>Takes what the remote configuration says of room networks.</summary>
public interface IRoomNetConfigRunner
{
    void OnRoomNetConfigRemoteGot(KXRemoteConfigDTO config);
}

/*
 * Passes questions and messages to the native platform through an IPlatformBridge, and opens web
 * pages in the browser. The named getters are fixed question numbers over GetIntFromPlatform,
 * GetLongFromPlatform and GetStringFromPlatform, which turn a missing bridge into 0 or an empty
 * text. Init must run after the bridge is bound, since it is looked up there and kept.
 */
using System.Diagnostics;

namespace KXFrameWork.Common;

/// <summary>Without a bridge every number is 0 and every text empty, and messages go nowhere.</summary>
public sealed class PlatformMsgManager : SingletonI<PlatformMsgManager, IPlatformMsgManager>, IPlatformMsgManager
{
    public const int ENGINE_MSG_SET_SCREENBRIGHT = 15;
    public const int ENGINE_MSG_STARTSCREENBRIGHT = 16;
    public const int ENGINE_MSG_STOPSCREENBRIGHT = 17;
    public const int ENGINE_MSG_DATA_SDK_INIT = 19;

    private const string DefaultChannel = "corvanesoft";
    private IPlatformBridge? bridge;

    public void Init() => bridge = Solo<IPlatformBridge>.One;

    /// <summary>
    /// Question numbers are separate for each result type: 1 asks for available memory here, but
    /// for the battery in GetBatteryInfo.
    /// </summary>
    public ulong GetAvailableMemory() => (ulong)GetLongFromPlatform(1);
    public ulong GetTotalMemory() => (ulong)GetLongFromPlatform(2);
    public ulong GetUsedMemory() => (ulong)GetLongFromPlatform(3);
    public int GetBatteryInfo() => GetIntFromPlatform(1);
    public int GetPhyScrrenSize() => GetIntFromPlatform(6);
    public int GetScrrenBright() => GetIntFromPlatform(8);
    /// <summary>
    /// Zero means on, so without a bridge this answers true, unlike IsAndroidEmulator, which needs
    /// a 1.
    /// </summary>
    public bool GetOpenAutoBright() => GetIntFromPlatform(11) == 0;
    public bool IsAndroidEmulator() => GetIntFromPlatform(12) == 1;
    public int GetBatteryPercent() => GetIntFromPlatform(13);
    /// <summary>
    /// An empty answer, including that of a missing bridge, gives the default channel.
    /// </summary>
    public string GetChannelId() => GetStringFromPlatform(8) is { Length: > 0 } channel ? channel : DefaultChannel;
    public string GetNetworkType() => "";

    public void InitChannelDataSdk(string merid, string serverid, string appid, string uid) =>
        SendEngineMessageToPlatform(ENGINE_MSG_DATA_SDK_INIT, 0, 0, 0, 0, merid, serverid, appid, uid);

    public int GetIntFromPlatform(int iType) => bridge?.GetInt(iType) ?? 0;
    public long GetLongFromPlatform(int iType) => bridge?.GetLong(iType) ?? 0;
    public string GetStringFromPlatform(int iType) => bridge?.GetText(iType) ?? "";

    public long GetLongFromPlatform2(
        int iType, int iParam1, int iParam2, int iParam3, int iParam4,
        string strParam1, string strParam2, string strParam3, string strParam4) =>
        bridge?.GetLong(iType, [iParam1, iParam2, iParam3, iParam4], [strParam1, strParam2, strParam3, strParam4]) ?? 0;

    public void SendEngineMessageToPlatform(
        int iMsgId, int iParam1, int iParam2, int iParam3, int iParam4,
        string strParam1, string strParam2, string strParam3, string strParam4) =>
        bridge?.Send(iMsgId, [iParam1, iParam2, iParam3, iParam4], [strParam1, strParam2, strParam3, strParam4]);

    public static ulong GetWinAvailMemory() => 0;
    public static ulong GetWinTotalMemory() => 0;
    /// <summary>
    /// Asks the Windows shell service and not the bridge, so it works without Init and gives 0 when
    /// no shell is bound.
    /// </summary>
    public static ulong GetWinUsedMemory() => Solo<IWinShell>.One?.GetProcessMemoryUsage() ?? 0;
}

public static class ToolsB
{
    /// <summary>Shows a page in the player's browser. An address of another kind could start a program, so nothing happens.</summary>
    public static bool openCommentUrl(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var page) && page.Scheme is "https" or "http")
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        return false;
    }
}

namespace KXFrameWork.Interface.IOC;

/// <summary>Questions and messages to the part of the program that the device's system runs.</summary>
public interface IPlatformMsgManager
{
    void Init();
    ulong GetAvailableMemory();
    ulong GetTotalMemory();
    ulong GetUsedMemory();
    int GetBatteryInfo();
    int GetPhyScrrenSize();
    int GetScrrenBright();
    string GetChannelId();
    bool GetOpenAutoBright();
    bool IsAndroidEmulator();
    int GetBatteryPercent();
    void InitChannelDataSdk(string merid, string serverid, string appid, string uid);
    void SendEngineMessageToPlatform(
        int iMsgId, int iParam1, int iParam2, int iParam3, int iParam4,
        string strParam1, string strParam2, string strParam3, string strParam4);
    int GetIntFromPlatform(int iType);
    string GetNetworkType();
    long GetLongFromPlatform(int iType);
    string GetStringFromPlatform(int iType);
}

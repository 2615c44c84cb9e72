namespace K7.ServerAPI;

/// <summary>The main road.</summary>
public static partial class GameHostApi_Ext_InfiniteTowerService
{
    public static partial Task<int> CalcIdleMoney(this GameHostApi api, params object[] members);
    public static partial Task<int> GatherIdleMoney(this GameHostApi api, params object[] members);
    public static partial Task<BonusMsgDTO> WinInfiniteFloor(this GameHostApi api, params object[] members);
}

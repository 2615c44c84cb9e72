namespace K7.ServerAPI;

/// <summary>What game masters may do.</summary>
public static partial class GMApi_Ext_GMService
{
    [Flying] public static partial Task<bool> SendSystemMsgAll(this GMApi api, string content, params object[] members);
}

namespace K7.ServerAPI;

/// <summary>The way into the game.</summary>
public static partial class GameHostApi_Ext_GameHostLoginService
{
    [Flying] public static partial Task<GameHost_ServerInfo> GetGameHostServerInfo(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<string> Notice(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<GameHost_TokenLogin> TokenLogin(this GameHostApi api, string token, string analyticsExtra, params object[] members);
}

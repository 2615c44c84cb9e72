namespace K7.ServerAPI;

/// <summary>The way in for game masters.</summary>
public static partial class GMApi_Ext_GMLoginService
{
    [Flying] public static partial Task<SMsgLogin> GMLogin(this GMApi api, string username, string password, params object[] members);
    [Flying] public static partial Task<int> GMTokenLogin(this GMApi api, string token, params object[] members);
}

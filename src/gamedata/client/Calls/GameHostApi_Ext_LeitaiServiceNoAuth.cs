namespace K7.ServerAPI;

/// <summary>The arena, without a login.</summary>
public static partial class GameHostApi_Ext_LeitaiServiceNoAuth
{
    [Flying] public static partial Task ResetAllLeitaiInfoNoAuth(this GameHostApi api, params object[] members);
}

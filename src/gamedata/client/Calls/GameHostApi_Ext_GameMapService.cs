namespace K7.ServerAPI;

/// <summary>Story maps.</summary>
public static partial class GameHostApi_Ext_GameMapService
{
    public static partial Task DeleteGameMapSave(this GameHostApi api, params object[] members);
    public static partial Task<ServerStoryResult> ExecuteServerStory(this GameHostApi api, string luaFile, string func, params object[] members);
    public static partial Task<int> UpdateGameMapInfo(this GameHostApi api, CMsgGameMapUpdate req, params object[] members);
}

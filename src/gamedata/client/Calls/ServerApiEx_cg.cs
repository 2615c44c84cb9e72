namespace K7.ServerAPI;

public static class ServerApiEx_cg
{
    /// <summary>Leaves a map as it is now.</summary>
    public static Task<int> UpdateGameMapInfo(this GameHostApi api, string mapKey, string content) =>
        api.UpdateGameMapInfo(new CMsgGameMapUpdate { mapKey = mapKey, mapContent = content });
}

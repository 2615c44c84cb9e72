namespace K7.ServerAPI;

/// <summary>Journeys.</summary>
public static partial class GameHostApi_Ext_RogueLikeService
{
    public static partial Task ClearRoguelikeAll(this GameHostApi api, params object[] members);
    public static partial Task ClearRoguelikeRuntimeData(this GameHostApi api, string key, params object[] members);
    public static partial Task<List<BonusDTO>> RoguelikeFinish(this GameHostApi api, string key, int round, int score, int finishType, params object[] members);
    public static partial Task SaveRoguelikeRuntimeData(this GameHostApi api, string key, string rogueLikeData, params object[] members);
    public static partial Task<bool> UnlockRecord(this GameHostApi api, string key, params object[] members);
}

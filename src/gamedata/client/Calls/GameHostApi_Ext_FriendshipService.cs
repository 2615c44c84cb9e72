namespace K7.ServerAPI;

/// <summary>Friends.</summary>
public static partial class GameHostApi_Ext_FriendshipService
{
    public static partial Task<SMsg_AgreeFriend> AgreeFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<SMsg_ApplyFriend> ApplyFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<SMsg_DeleteFriend> DeleteFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<List<FriendInfo>> GetAllFriends(this GameHostApi api, params object[] members);
    public static partial Task RefuseFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<List<FriendInfo>> SearchFriend(this GameHostApi api, string key, params object[] members);
}

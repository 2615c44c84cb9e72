using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Friends.</summary>
public static class GameHostApi_Ext_FriendshipService
{
    public static Task<SMsg_AgreeFriend> AgreeFriendship(this GameHostApi api, int target, params object[] members) =>
        api.RpcClient!.Expect<SMsg_AgreeFriend>().CallAsync1(nameof(AgreeFriendship), target, CallDetail.Main, members: members);

    public static Task<SMsg_ApplyFriend> ApplyFriendship(this GameHostApi api, int target, params object[] members) =>
        api.RpcClient!.Expect<SMsg_ApplyFriend>().CallAsync1(nameof(ApplyFriendship), target, CallDetail.Main, members: members);

    public static Task<SMsg_DeleteFriend> DeleteFriendship(this GameHostApi api, int target, params object[] members) =>
        api.RpcClient!.Expect<SMsg_DeleteFriend>().CallAsync1(nameof(DeleteFriendship), target, CallDetail.Main, members: members);

    public static Task<List<FriendInfo>> GetAllFriends(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<FriendInfo>>().CallAsync0(nameof(GetAllFriends), CallDetail.Main, members: members).OrEmpty();

    public static Task RefuseFriendship(this GameHostApi api, int target, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(RefuseFriendship), target, CallDetail.Main, members: members);

    public static Task<List<FriendInfo>> SearchFriend(this GameHostApi api, string key, params object[] members) =>
        api.RpcClient!.Expect<List<FriendInfo>>().CallAsync1(nameof(SearchFriend), key, CallDetail.Main, members: members).OrEmpty();
}

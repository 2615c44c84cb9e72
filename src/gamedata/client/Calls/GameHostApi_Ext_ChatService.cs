using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Chat.</summary>
public static class GameHostApi_Ext_ChatService
{
    public static Task ChatSendTo(this GameHostApi api, int uid, string txt, params object[] members) =>
        api.RpcClient!.CallAsync2(nameof(ChatSendTo), uid, txt, CallDetail.Main, members: members);

    public static Task ChatSendWorld(this GameHostApi api, string txt, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(ChatSendWorld), txt, CallDetail.Main, members: members);
}

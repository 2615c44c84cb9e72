namespace K7.ServerAPI;

/// <summary>Chat.</summary>
public static partial class GameHostApi_Ext_ChatService
{
    public static partial Task ChatSendTo(this GameHostApi api, int uid, string txt, params object[] members);
    public static partial Task ChatSendWorld(this GameHostApi api, string txt, params object[] members);
}

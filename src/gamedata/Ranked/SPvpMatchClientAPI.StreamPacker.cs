using KXFrameWork.Rpc;
using RV58.Server.Shared;

namespace RV58.ClientAPI;

public static partial class SPvpMatchClientAPI
{
    /// <summary>Each call in a pooled stream, which the caller disposes.</summary>
    public static class StreamPacker
    {
        public static KXPooledMemStream BeKickAndQuit(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.BeKickAndQuit", members, streamInfo, tolvar);

        public static KXPooledMemStream EnterBattleRoom(RoomInfo? info, ClientTeamInfo? teamInfoA, ClientTeamInfo? teamInfoB, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.EnterBattleRoom", info, teamInfoA, teamInfoB, members, streamInfo, tolvar);

        public static KXPooledMemStream ForceQuitRoom(int code, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.ForceQuitRoom", code, members, streamInfo, tolvar);

        public static KXPooledMemStream RefreshBPPanel(SPvpBPInfo? sInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.RefreshBPPanel", sInfo, members, streamInfo, tolvar);

        public static KXPooledMemStream RefreshRoom(RoomInfo? info, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.RefreshRoom", info, members, streamInfo, tolvar);

        public static KXPooledMemStream ShowChat(string? chat, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.ShowChat", chat, members, streamInfo, tolvar);

        public static KXPooledMemStream SwitchToBPStage(SPvpBPInfo? sInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchRoomClientMB.SwitchToBPStage", sInfo, members, streamInfo, tolvar);
    }
}

using KXFrameWork.Rpc;
using RV58.Server.Shared;

namespace RV58.ClientAPI;

/// <summary>What the room of a ranked match tells its players.</summary>
public static partial class SPvpMatchClientAPI
{
    /// <summary>Each call as bytes.</summary>
    public static class BytesPacker
    {
        public static byte[] BeKickAndQuit(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.BeKickAndQuit", members, streamInfo, tolvar);

        public static byte[] EnterBattleRoom(RoomInfo? info, ClientTeamInfo? teamInfoA, ClientTeamInfo? teamInfoB, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.EnterBattleRoom", info, teamInfoA, teamInfoB, members, streamInfo, tolvar);

        public static byte[] ForceQuitRoom(int code, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.ForceQuitRoom", code, members, streamInfo, tolvar);

        public static byte[] RefreshBPPanel(SPvpBPInfo? sInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.RefreshBPPanel", sInfo, members, streamInfo, tolvar);

        public static byte[] RefreshRoom(RoomInfo? info, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.RefreshRoom", info, members, streamInfo, tolvar);

        public static byte[] ShowChat(string? chat, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.ShowChat", chat, members, streamInfo, tolvar);

        public static byte[] SwitchToBPStage(SPvpBPInfo? sInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchRoomClientMB.SwitchToBPStage", sInfo, members, streamInfo, tolvar);
    }
}

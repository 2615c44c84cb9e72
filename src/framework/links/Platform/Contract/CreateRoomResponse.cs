/*
 * Answers both CreateRoom and CreateRoomAsGuest. RoomInfo and ErrorMsg can each be null, so look
 * at Success before using either.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
public sealed class CreateRoomResponse
{
    [ProtoMember(1)] public Room? RoomInfo { get; set; }
    [ProtoMember(2)] public bool Success { get; set; }
    [ProtoMember(3)] public string? ErrorMsg { get; set; }

    /// <summary>The caller's, as the platform sees it.</summary>
    [ProtoMember(4)] public string? ClientIP { get; set; }

    [ProtoMember(5)] public int CurrentRoomCount { get; set; }
}

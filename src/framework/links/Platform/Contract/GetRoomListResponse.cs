using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
public sealed class GetRoomListResponse
{
    [ProtoMember(1)] public List<Room>? Rooms { get; set; }

    /// <summary>The caller's, as the platform sees it.</summary>
    [ProtoMember(2)] public string? ClientIP { get; set; }
}

using KXProtoBuf;

namespace KXFrameWork.RoomService;

/// <summary>Orders a room.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomTask
{
    public RoomTask() { }

    public RoomTask(string pk, string roomLogicPK, string roomLogicSetupData, int maxUserCount, ushort roomEndPointForced)
    {
        PK = pk;
        RoomLogicPK = roomLogicPK;
        RoomLogicSetupData = roomLogicSetupData;
        MaxUserCount = maxUserCount;
        RoomEndPointForced = roomEndPointForced;
    }

    public string? PK { get; set; }
    public string? Name { get; set; }
    public string? Creator { get; set; }
    public string? CreatorNickName { get; set; }

    /// <summary>Which kind of room, see <see cref="IRoomLogicFactory"/>.</summary>
    public string? RoomLogicPK { get; set; }

    /// <summary>What this kind wants to know, as JSON.</summary>
    public string? RoomLogicSetupData { get; set; }

    public int MaxUserCount { get; set; }

    /// <summary>The creator insists on this one.</summary>
    public ushort RoomEndPointForced { get; set; }

    public string? RoomBootSericeURL { get; set; }
    public int ExpireMS { get; set; }

    public static RoomTask Create<T>(string pk, string roomLogicPK, T roomLogicSetup, int maxUserCount, ushort roomIDForced) =>
        new(pk, roomLogicPK, KXJsonFacade.ToJsonS(roomLogicSetup), maxUserCount, roomIDForced);

    public T? GetRoomLogicSetup<T>() => KXJsonFacade.FromJsonS<T>(RoomLogicSetupData!);
}

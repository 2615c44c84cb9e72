using KXProtoBuf;

namespace KXFrameWork.RoomService;

/// <summary>Whether an ordered room runs, and where.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomTaskBootResult
{
    public RoomTaskBootResult() { }

    public RoomTaskBootResult(
        string pk, RoomTaskStatus bootStatus, RoomEndPoint? roomEndPoint, string? clientLogicSetupShared, string? message)
    {
        PK = pk;
        BootStatus = bootStatus;
        RoomEndPoint = roomEndPoint;
        ClientLogicSetupShared = clientLogicSetupShared;
        Message = message;
    }

    /// <summary>The task's.</summary>
    public string? PK { get; set; }
    public RoomTaskStatus BootStatus { get; set; }
    public RoomEndPoint? RoomEndPoint { get; set; }

    /// <summary>What the room tells its clients, as JSON.</summary>
    public string? ClientLogicSetupShared { get; set; }
    public string? Message { get; set; }

    public static RoomTaskBootResult Create<T>(
        string pk, RoomTaskStatus status, RoomEndPoint? roomEndPoint, T roomLogicSetup, string? message) =>
        new(pk, status, roomEndPoint, KXJsonFacade.ToJsonS(roomLogicSetup), message);
}

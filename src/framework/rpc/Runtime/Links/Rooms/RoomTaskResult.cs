using KXProtoBuf;

namespace KXFrameWork.RoomService;

/// <summary>How a room ended.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomTaskResult
{
    public RoomTaskResult() { }

    public RoomTaskResult(string roomTaskPK, RoomTaskStatus endedStatus, string? taskResult) =>
        (RoomTaskPK, EndedStatus, TaskResult) = (roomTaskPK, endedStatus, taskResult);

    public string? RoomTaskPK { get; set; }
    public RoomTaskStatus EndedStatus { get; set; }
    public string? TaskResult { get; set; }
}

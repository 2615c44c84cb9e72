using KXProtoBuf;

namespace KXFrameWork.RoomService;

/// <summary>A running room, for those who watch over the server.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomLogicRunningInfo
{
    public RoomTask? RoomTask { get; set; }
    public string? RoomLogicType { get; set; }
    public RoomEndPoint? RoomEndPoint { get; set; }
    public string? CostRange { get; set; }
    public string? Coverage { get; set; }
    public string? StatusForManager { get; set; }
    public string? LastActive { get; set; }
    public string? LastCost { get; set; }
    public string? Life { get; set; }
    public int LifeSeconds { get; set; }
    public int LoopCount { get; set; }
    public int PlayerCount { get; set; }
    public string? URL { get; set; }

    /// <summary>From loop to loop on average, -1 before the first.</summary>
    [ProtoIgnore]
    public int LoopIntervalMS => LoopCount == 0 ? -1 : (int)(LifeSeconds * 1000L / LoopCount);
}

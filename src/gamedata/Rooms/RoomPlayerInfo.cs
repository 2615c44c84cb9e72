namespace RV58.Server.Shared;

/// <summary>A player in a room, with the team that he brings.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomPlayerInfo
{
    public int Uid { get; set; }
    public string? Name { get; set; }
    public string? Avata { get; set; }
    public int Index { get; set; }
    public bool IsReady { get; set; }
    public ClientTeamInfo? Data { get; set; }
    public int RobotCardLevel { get; set; } = 1;

    public RoomPlayerInfo() { }

    /// <summary>A copy of the player, with the same team.</summary>
    public RoomPlayerInfo(RoomPlayerInfo info) =>
        (Uid, Name, Avata, Index, IsReady, Data) = (info.Uid, info.Name, info.Avata, info.Index, info.IsReady, info.Data);

    public ClientTeamInfo? GetTeamInfo() => Data;
}

namespace GameHost.Rooms;

/// <summary>A ranked match that has no result yet.</summary>
public sealed class BegunMatch
{
    public RoomPlayerInfo? Player { get; set; }
    public RoomPlayerInfo? Rival { get; set; }
}

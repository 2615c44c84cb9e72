/*
 * Sent with a token for a room that still runs; Status and Users bring its state along.
 */
namespace KXFrameWork.Basalt.Support.GameService;

/// <summary>The room is still there.</summary>
[PlatformRoute("/Room/HeartBeat/{Id}", SignedIn = true)]
public sealed class RoomHeartBeat : IReturnVoid
{
    public string? PK { get; set; }
    public string? Status { get; set; }
    public List<string>? Users { get; set; }
}

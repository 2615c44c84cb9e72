using System.Runtime.Serialization;

namespace KXFrameWork.RoomService.Test.Speedy;

/// <summary>What the room that tests links is made with.</summary>
public sealed class RandomUDRoomSetup
{
    public const string RoomLogic = "RandomUDRoomLogic-0.0.1";

    /// <summary>The last word of either side.</summary>
    public const byte BYE = 255;

    public string? UserName { get; set; }
    public SpeedyDirection Direction { get; set; } = SpeedyDirection.BOTH;
    public int RunningSeconds { get; set; } = 10;

    [IgnoreDataMember] public bool NeedUp => Direction.HasFlag(SpeedyDirection.UP);
}

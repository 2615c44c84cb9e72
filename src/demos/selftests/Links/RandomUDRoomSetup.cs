using System.Runtime.Serialization;

namespace KXFrameWork.RoomService.Test.Speedy;

/// <summary>Both sides send what comes to their minds.</summary>
public sealed class RandomUDRoomSetup : SpeedyRoomSetup
{
    public const string RoomLogic = "RandomUDRoomLogic-0.0.1";

    /// <summary>The last word of either side.</summary>
    public const byte BYE = 255;

    public SpeedyDirection Direction { get; set; } = SpeedyDirection.BOTH;
    public int RunningSeconds { get; set; } = 10;

    [IgnoreDataMember] public override bool NeedUp => Direction.HasFlag(SpeedyDirection.UP);
}

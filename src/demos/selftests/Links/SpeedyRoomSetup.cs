using System.Runtime.Serialization;

namespace KXFrameWork.RoomService.Test.Speedy;

/// <summary>What a room that tests links is made with.</summary>
public abstract class SpeedyRoomSetup
{
    public string? UserName { get; set; }

    /// <summary>The client has something to send.</summary>
    [IgnoreDataMember] public abstract bool NeedUp { get; }
}

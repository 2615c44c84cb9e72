namespace RV58.Server.Shared;

/// <summary>A packed call.</summary>
[ProtoContract]
public class MethodMessage : RoomMsgBase
{
    [ProtoMember(1)] public byte[]? Data { get; set; }
}

namespace RV58.Server.Shared;

/// <summary>I am still here.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomHeartMsg : RoomMsgBase;

using System.Runtime.Serialization;

namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>Players send one at a time, the room sends lists.</summary>
[ProtoContract]
[ProtoInclude(4, typeof(GamePlayerMessage))]
[ProtoInclude(5, typeof(HitMessage))]
[ProtoInclude(6, typeof(MoveAndFireMessage))]
[ProtoInclude(7, typeof(SyncMessage))]
[ProtoInclude(8, typeof(TimeMessage))]
[ProtoInclude(9, typeof(DieMessage))]
[ProtoInclude(10, typeof(ClientJoinMessage))]
[ProtoInclude(11, typeof(ClientMoveMessage))]
[ProtoInclude(12, typeof(MethodMessage))]
public class GameMessage
{
    private byte[]? bytes;

    /// <summary>One of <see cref="MsgCode"/>.</summary>
    [ProtoMember(1)] public int stateCode;
    [ProtoMember(2)] public string? content;

    /// <summary>The message as it is when they are first asked for: it isn't changed afterwards.</summary>
    [IgnoreDataMember]
    public byte[] ProtoBuf => bytes ??= DirectProtoBufTools.Serialize(this);
}

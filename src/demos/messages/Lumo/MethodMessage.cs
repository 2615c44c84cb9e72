/*
 * Wraps a call as bytes, so it can travel like other messages.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>A packed call.</summary>
[ProtoContract]
public sealed class MethodMessage : GameMessage
{
    [ProtoMember(1)] public byte[]? Data { get; set; }

    public MethodMessage() => stateCode = MsgCode.Method;
}

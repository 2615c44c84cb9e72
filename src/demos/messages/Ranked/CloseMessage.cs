/*
 * Says all through its code, with no fields of its own.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class CloseMessage : RankV2Message
{
    public CloseMessage() => stateCode = (int)RankV2MessageCode.Close;
}

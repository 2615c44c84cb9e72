/*
 * Extends MWServerMsgBase, which includes it under number 12.
 */
namespace KXProtoBuf.Fixture;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class MWSMsgRegister : MWServerMsgBase
{
    public int Uid;
    public string? Token;
}

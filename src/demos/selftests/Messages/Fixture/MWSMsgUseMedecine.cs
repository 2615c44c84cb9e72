/*
 * Extends MWServerMsgBase, which includes it under number 11.
 */
namespace KXProtoBuf.Fixture;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class MWSMsgUseMedecine : MWServerMsgBase
{
    public int DeltaHp;
    public int DeltaMp;
    public int DeltaNuqi;
}

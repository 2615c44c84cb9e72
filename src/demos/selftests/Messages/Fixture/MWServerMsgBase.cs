/*
 * Lets either subclass be read as this base: its ProtoInclude number says which to make.
 */
namespace KXProtoBuf.Fixture;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
[ProtoInclude(11, typeof(MWSMsgUseMedecine))]
[ProtoInclude(12, typeof(MWSMsgRegister))]
public class MWServerMsgBase
{
    public int Code;
    public string Msg = "";
}

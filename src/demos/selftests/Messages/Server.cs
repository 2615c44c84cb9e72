namespace KXProtoBuf.Fixture;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
[ProtoInclude(11, typeof(MWSMsgUseMedecine))]
[ProtoInclude(12, typeof(MWSMsgRegister))]
public class MWServerMsgBase
{
    public int Code;
    public string Msg = "";
}

/// <summary>What <see cref="MWServerMsgBase.Code"/> says.</summary>
public enum MWServerCode
{
    OK = 0,
    ERROR = 1001,
    NET_ERROR = 1002,
    UNKNOW_ERROR = 1003,
    NEED_TOKENLOGIN = 1004,
    WRONG_PASSWORD = 1005,
    NO_USER = 1006,
    DUPLICATE_NAME = 1007,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class MWSMsgRegister : MWServerMsgBase
{
    public int Uid;
    public string? Token;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class MWSMsgUseMedecine : MWServerMsgBase
{
    public int DeltaHp;
    public int DeltaMp;
    public int DeltaNuqi;
}

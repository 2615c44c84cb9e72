/*
 * Answers with a code and a text; the factories below set both, while a plain new leaves RetCode
 * at 0, which CommonRetCode doesn't name.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CommonMsgDTO
{
    public CommonRetCode RetCode { get; set; }
    public string Msg { get; set; } = "";

    public static CommonMsgDTO SuccessMsg(string msg) => new() { RetCode = CommonRetCode.Success, Msg = msg };
    public static CommonMsgDTO FailMsg(string msg) => new() { RetCode = CommonRetCode.Fail, Msg = msg };
}

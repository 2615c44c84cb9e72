/*
 * Answers with a code, a text and a list of strings; Rst starts as an empty list, so it can be
 * filled without a null check.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CommonStrListMsgDTO
{
    public CommonRetCode RetCode { get; set; }
    public string Msg { get; set; } = "";
    public List<string> Rst { get; set; } = [];

    /// <summary>
    /// Leaves Rst empty: the caller adds the strings afterwards.
    /// </summary>
    public static CommonStrListMsgDTO SuccessMsg(string msg) => new() { RetCode = CommonRetCode.Success, Msg = msg };
    public static CommonStrListMsgDTO FailMsg(string msg) => new() { RetCode = CommonRetCode.Fail, Msg = msg };
}

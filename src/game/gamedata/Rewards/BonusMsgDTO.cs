/*
 * Answers with a code, a message and rewards: SuccessMsg passes on the caller's own list without
 * copying it, and FailMsg leaves the list empty.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BonusMsgDTO
{
    public CommonRetCode RetCode { get; set; }
    public string Msg { get; set; } = "";
    public List<BonusDTO> Rst { get; set; } = [];

    public static BonusMsgDTO SuccessMsg(string msg, List<BonusDTO> bonusDTOs) => new() { RetCode = CommonRetCode.Success, Msg = msg, Rst = bonusDTOs };
    public static BonusMsgDTO FailMsg(string msg) => new() { RetCode = CommonRetCode.Fail, Msg = msg };
}

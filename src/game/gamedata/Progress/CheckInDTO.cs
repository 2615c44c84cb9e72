/*
 * Answers a check-in with a yes or no, a message and the bonus.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CheckInDTO
{
    public bool RtnCode { get; set; }
    public string? Msg { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

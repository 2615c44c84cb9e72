/*
 * Answers whether a player can check in, with the day count, a message and the bonus.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CanCheckInDTO
{
    public bool CanCheckIn { get; set; }
    public int CheckInDays { get; set; }
    public string? Msg { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

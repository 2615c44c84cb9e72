/*
 * Pairs a numbered check-in with its bonus and the bonus's text.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SevenDaysCheckInNode
{
    public int Id { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

/*
 * Pairs a player level with its bonus and the text of that bonus.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class PlayerLevelUpgradeBonusNode
{
    public int Id { get; set; }
    public int PlayerLevel { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

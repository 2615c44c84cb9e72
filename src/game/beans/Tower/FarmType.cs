/*
 * Names the kinds of farm field by the numbers in their rows.
 */
namespace RV58.Bean;

public enum FarmType
{
    None = -1,
    Equip = 1,
    SynchroOrb = 2,
    Card = 3,
    Money = 4,
    Activity = 5,
}

/*
 * Names the numbers that equipment rows carry in their type attribute.
 */
namespace RV58.Bean;

public enum EquipmentType
{
    None = -1,
    Weapon = 0,
    Armor = 1,
    Accessory = 2,
}

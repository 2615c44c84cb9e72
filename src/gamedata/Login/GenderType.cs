/*
 * Numbers the sexes from zero, so an unset value reads as Male.
 */
namespace RV58.Server.Shared;

public enum GenderType
{
    Male = 0,
    Female = 1,
}

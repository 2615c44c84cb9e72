/*
 * Numbers the kinds of item; a value left unset is Unknown, not Error.
 */
namespace RV58.Bean;

public enum ItemType
{
    Error = -1,
    Unknown = 0,
    Normal = 1,
    Card = 2,
    Chest = 3,
}

/*
 * Names the kinds of card; a CardInfo left unset holds FuncCard.
 */
namespace K7;

public enum BattleCardType
{
    UnknownCard = -1,
    FuncCard = 0,
    RoleSubCard = 1,
    RoleAoyiCard = 2,
    RoleDartCard = 3,
}

/*
 * Values of BuffAsset.Type; an asset that sets none is a BUFF, being 0.
 */
namespace K7.BattleSystem;

public enum BUFF_TYPE
{
    BUFF = 0,
    DEBUFF = 1,
}

/*
 * Gamecard.Type casts a row's number to this unchecked, so renumbering changes what rows mean.
 */
namespace RV58.Bean;

public enum GameCardType
{
    HERO = 1,
    SKILL = 2,
}

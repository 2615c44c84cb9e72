/*
 * Numbers the kinds of hero; the enum's default, 0, has no name here.
 */
namespace RV58.Bean;

public enum HeroType
{
    Error = -1,
    Hero = 1,
    NPC = 2,
}

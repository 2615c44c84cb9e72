namespace RV58.Server.Shared;

public static class HeroInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static HeroInstance? Generate(SPojoDomain domain, string key) => Hero.GetHero(key) is { } row ? new(domain, row) : null;
}

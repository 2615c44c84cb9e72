namespace QinglanValley;

/// <summary>A team that its player left in the arena, made of what was saved of it. It has nothing to do with the data of who looks at it.</summary>
internal sealed class ArenaTeam(LeitaiTeamInfo? saved)
{
    private const int Places = 4;

    public List<HeroInstance> Heroes { get; } = Load<HeroInstance>(saved?.HeroesStrs);
    public List<SkillInstance> Skills { get; } = Load<SkillInstance>(saved?.SkillsStrs);
    public SynchroOrbInstance? Orb { get; } = saved?.SynchroOrb is { Length: > 0 } orb ? SPojoContextCurrent.SharedDummy.LoadRoot<SynchroOrbInstance>(orb) : null;

    private static List<T> Load<T>(List<string>? texts) where T : Saveable =>
        [.. (texts ?? []).Take(Places).Select(text => SPojoContextCurrent.SharedDummy.LoadRoot<T>(text)).OfType<T>()];
}

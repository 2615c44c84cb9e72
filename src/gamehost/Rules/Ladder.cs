namespace GameHost.Rules;

/// <summary>The places of the arena, from the first down. They are counted from 0.</summary>
internal sealed class Ladder
{
    /// <summary>The first uid of the rivals who are always there.</summary>
    public const int FirstRival = 1_000_000;

    private readonly Records records;

    private Ladder(Records records)
    {
        this.records = records;
        Places = [.. records.All<LeitaiInfo>(Records.Everybody).OrderBy(entry => entry.Rank)];
    }

    public List<LeitaiInfo> Places { get; }

    public static Ladder Of(Host host)
    {
        var ladder = new Ladder(host.Records);
        if (ladder.Places.Count == 0)
            for (var i = 0; i < host.Content.Rivals.Count; i++)
                ladder.Add(Entry(host.Content.Rivals[i], i));
        return ladder;
    }

    public static void Clear(Host host)
    {
        foreach (var entry in host.Records.All<LeitaiInfo>(Records.Everybody))
            host.Records.Remove<LeitaiInfo>(Records.Everybody, entry.Id);
    }

    public LeitaiInfo? Find(int uid) => Places.Find(entry => entry.Id == uid);

    /// <summary>At the last place.</summary>
    public LeitaiInfo Enter(int uid, GameData data)
    {
        var entry = new LeitaiInfo { Id = uid, Rank = Places.Count, TeamInfo = new() };
        Describe(entry, data);
        return Add(entry);
    }

    /// <summary>
    /// Somebody has his former place and team again. If that is a lower one, whoever stands there takes the one that he leaves, which may have
    /// been his; else all between them go down by one.
    /// </summary>
    public void Return(LeitaiInfo former)
    {
        if (Find(former.Id) is not { } now)
            return;
        foreach (var other in Places.Where(entry => entry.Rank == former.Rank || entry.Rank > former.Rank && entry.Rank < now.Rank))
        {
            other.Rank = former.Rank < now.Rank ? other.Rank + 1 : now.Rank;
            Keep(other);
        }
        Keep(former);
    }

    public void Keep(LeitaiInfo entry) => records.Put(Records.Everybody, entry.Id, entry);

    public static void Describe(LeitaiInfo entry, GameData data)
    {
        var deck = data.SelectedTeamIndex;
        (entry.ShowName, entry.Level, entry.HeadAvatar) = (data.Name, data.Level, data.Head);
        entry.TeamInfo = new()
        {
            HeroesStrs = [.. data.GetDeckRoleCards(deck).Select(data.GetHeroByKey).OfType<HeroInstance>().Select(hero => hero.SaveStr())],
            SkillsStrs = [.. data.GetDeckSkillCards(deck).Select(data.GetSkillByKey).OfType<SkillInstance>().Select(skill => skill.SaveStr())],
            SynchroOrb = data.GetEquippedSynchroOrbByTeamIndex(deck)?.SaveStr() ?? "",
        };
    }

    private LeitaiInfo Add(LeitaiInfo entry)
    {
        Places.Add(entry);
        Keep(entry);
        return entry;
    }

    private static LeitaiInfo Entry(Rival rival, int index)
    {
        var domain = SPojoContextCurrent.SharedDummy;
        return new()
        {
            Id = FirstRival + index,
            Rank = index,
            ShowName = rival.name,
            Level = rival.level,
            HeadAvatar = rival.head,
            TeamInfo = new()
            {
                HeroesStrs = [.. rival.heroes.Select(key => new HeroInstance(domain, key) { Level = rival.cardLevel }.SaveStr())],
                SkillsStrs = [.. rival.skills.Select(key => new SkillInstance(domain) { Key = key, Level = rival.cardLevel }.SaveStr())],
                SynchroOrb = "",
            },
        };
    }
}

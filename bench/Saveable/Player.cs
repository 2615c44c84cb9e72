/*
 * Builds a player with a chosen number of heroes as data for the benchmarks. Create makes the root
 * in a new server domain, fills it from a seeded random generator and ends with ClearSubmit.
 * Attributes live in the base class under the names of the properties, and each hero is made in
 * its player's domain.
 */
namespace Saveable.Bench;

public sealed class Player(SPojoDomain domain) : SaveablePojo(domain)
{
    public string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
    public SList<Hero> Heroes => GetList<Hero>(nameof(Heroes));

    /// <summary>
    /// Made once and shared by the domains that are built from it, those of clients too.
    /// </summary>
    public static SPojoTypeContext Context { get; } = new(DorrinContext.Default, null, SPojoCreator.Shared);

    /// <summary>Of a server.</summary>
    public static Player Create(int heroes)
    {
        // The fixed seed gives the same heroes on each run, so that times can be compared.
        var random = new Random(1);
        var player = SPojoDomain<Player>.CreateSkyServer(Context, "Bench").CreateRoot();
        player.Name = "青岚";
        for (var i = 0; i < heroes; i++)
        {
            var hero = new Hero(player.Domain)
            {
                Name = $"英雄{random.Next(5000)}",
                Level = random.Next(60),
                Exp = random.NextInt64(),
                Power = random.NextSingle(),
            };
            // Next leaves out its upper bound, so these are three numbers from 0 to 99.
            hero.Skills.AddG(random.Next(100), random.Next(100), random.Next(100));
            player.Heroes.Add(hero);
        }
        // Has to stay last, as it can't cover what is set after it.
        player.ClearSubmit();
        return player;
    }
}

public sealed class Hero(SPojoDomain domain) : SaveablePojo(domain)
{
    private AttrCache<int> rank;

    public string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
    public int Level { get => Get<int>(nameof(Level)); set => Save(nameof(Level), value); }
    public long Exp { get => Get<long>(nameof(Exp)); set => Save(nameof(Exp), value); }
    public float Power { get => Get<float>(nameof(Power)); set => Save(nameof(Power), value); }
    public SList<int> Skills => GetNumList<int>(nameof(Skills));

    /// <summary>Is read all the time.</summary>
    public int Rank { get => GetEx(nameof(Rank), ref rank); set => SetEx(nameof(Rank), value, ref rank); }

    /// <summary>
    /// Resets the one cache field. A further AttrCache field needs its reset here too.
    /// </summary>
    protected override void ClearCache() => rank = default;
}

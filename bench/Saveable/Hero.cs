/*
 * Keeps a hero's attributes in the base class under the names of the properties, so another
 * property name means another key.
 */
namespace Saveable.Bench;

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
    /// Resets the one cache field of this class. A further AttrCache field needs its reset here
    /// too, or it would keep its old value.
    /// </summary>
    protected override void ClearCache() => rank = default;
}

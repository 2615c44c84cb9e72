/*
 * Defines the graph that the tests save, load and edit: a Sect as root, its Disciples and Elders,
 * a Beast and dictionaries. Properties hold nearly nothing themselves; getters and setters pass a
 * key to the base class, which stores the value and notes the change. Disciple and Beast are
 * families, so a reference to the base may hold a derived object. Seal shows how a struct of the
 * program's own joins in, by a converter that is registered before it is used.
 */
using System.Runtime.CompilerServices;

namespace SaveableTests;

/// <summary>The root of a small graph that has an attribute of each kind.</summary>
public sealed class Sect(SPojoDomain domain) : SaveablePojoDynamic(domain), IMaxIDStore
{
    /// <summary>
    /// The property's name is the key in saved data. Renaming a property makes older saves lose the
    /// value.
    /// </summary>
    public string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
    /// <summary>
    /// The 1 is what a sect without a stored Level shows; reading it stores nothing.
    /// </summary>
    public int Level { get => Get<int>(nameof(Level), 1); set => Save(nameof(Level), value); }
    public long Wealth { get => Get<long>(nameof(Wealth)); set => Save(nameof(Wealth), value); }
    public double Fame { get => Get<double>(nameof(Fame)); set => Save(nameof(Fame), value); }
    public float Luck { get => Get<float>(nameof(Luck)); set => Save(nameof(Luck), value); }
    /// <summary>
    /// Kept as its number, so a missing value reads as Clear, which is 0.
    /// </summary>
    public Weather Weather { get => (Weather)Get<int>(nameof(Weather)); set => Save(nameof(Weather), (int)value); }
    public DateTime Founded { get => GetDT(nameof(Founded)); set => SaveDT(nameof(Founded), value); }
    public Engine.Vector3 Place { get => GetUD<Engine.Vector3>(nameof(Place)); set => SaveUD(nameof(Place), value); }

    public Engine.Vector2Int Cell { get => GetUD<Engine.Vector2Int>(nameof(Cell)); set => SaveUD(nameof(Cell), value); }
    public Engine.Color Colour { get => GetUD<Engine.Color>(nameof(Colour)); set => SaveUD(nameof(Colour), value); }

    public Beast? Guard { get => GetPojo<Beast>(nameof(Guard)); set => SavePojo(nameof(Guard), value); }
    public Disciple? Master { get => GetPojo<Disciple>(nameof(Master)); set => SavePojo(nameof(Master), value); }
    public SList<Disciple> Disciples { get => GetList<Disciple>(nameof(Disciples)); set => SaveList(nameof(Disciples), value); }
    public SList<long> Scores { get => GetNumList<long>(nameof(Scores)); set => SaveNumList(nameof(Scores), value); }
    /// <summary>
    /// No setter is needed: the getter gives a list even where none was stored, and changes made to
    /// that list reach the sect.
    /// </summary>
    public SList<int> Ranks => GetNumList<int>(nameof(Ranks));
    public SList<float> Odds => GetNumList<float>(nameof(Odds));
    public SList<double> Prices => GetNumList<double>(nameof(Prices));
    public SList<string> Rules { get => GetStringList(nameof(Rules)); set => SaveStringList(nameof(Rules), value); }

    /// <summary>
    /// Reading makes the dictionary if there is none, so a mere look changes the graph, on a client
    /// as well.
    /// </summary>
    public SaveableIntDictionary Stock => GetPojoAutoCreate<SaveableIntDictionary>(nameof(Stock));
    public SaveableIntDictionary Prizes => GetPojoAutoCreate<SaveableIntDictionary>(nameof(Prizes));
    public SaveableLongDictionary Debts => GetPojoAutoCreate<SaveableLongDictionary>(nameof(Debts));
    public SaveableFloatDictionary Rates => GetPojoAutoCreate<SaveableFloatDictionary>(nameof(Rates));
    public SaveableNumberDictionary<double> Sums => GetPojoAutoCreate<SaveableNumberDictionary<double>>(nameof(Sums));
    public SaveableStrDictionary Notes => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Notes));
    public SaveableBeanDictionary<Disciple> Seats => GetPojoAutoCreate<SaveableBeanDictionary<Disciple>>(nameof(Seats));

    /// <summary>
    /// A side without full control gets an exception when it reads this, and also when a difference
    /// brings it.
    /// </summary>
    [SPojoPrivate] public int Secret { get => Get<int>(nameof(Secret)); set => Save(nameof(Secret), value); }
    /// <summary>
    /// Everybody may read this, but the setter throws on a side without full control.
    /// </summary>
    [SPojoNeedFullControlToWrite] public int Rank { get => Get<int>(nameof(Rank)); set => Save(nameof(Rank), value); }

    /// <summary>Nothing that can be kept.</summary>
    public bool Open { get; set; }

    [SPojoIgnore] public int Size => Disciples.Count;

    /// <summary>
    /// An attribute like the others, so the highest ids are saved with the root. Roots without
    /// IMaxIDStore, such as Tiger, lose them with a new beginning.
    /// </summary>
    public SaveableNumberDictionary<int> MaxIDDictSharedByAllSPojoRoot =>
        GetPojoAutoCreate<SaveableNumberDictionary<int>>(nameof(MaxIDDictSharedByAllSPojoRoot));
}

/// <summary>
/// A disciple, also used as root by some tests. Records of derived classes stand under this class's
/// name, with __SPojo_Type telling the real one, so an Elder comes back as an Elder.
/// </summary>
public class Disciple(SPojoDomain domain) : SaveablePojo(domain), ISaveAsFamily
{
    /// <summary>
    /// Remembers Strength to spare the lookup. Getter and setter both pass it by reference, so that
    /// they keep it equal to the stored value.
    /// </summary>
    private AttrCache<int> strength;

    public string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
    public int Strength { get => GetEx(nameof(Strength), ref strength); set => SetEx(nameof(Strength), value, ref strength); }
    [SPojoNeedFullControlToWrite] public int Merit { get => Get<int>(nameof(Merit)); set => Save(nameof(Merit), value); }
    public Disciple? Teacher { get => GetPojo<Disciple>(nameof(Teacher)); set => SavePojo(nameof(Teacher), value); }
    public SList<Disciple> Friends => GetList<Disciple>(nameof(Friends));

    /// <summary>
    /// Counts the calls of InitBind, so that a test can see whether an object was bound twice. It
    /// isn't saved.
    /// </summary>
    [SPojoIgnore] public int Binds { get; private set; }

    public override void InitBind() => Binds++;
    /// <summary>
    /// Called when the data changes from outside. Without it Strength would go on showing the old
    /// number; a new field with a cache has to be reset here too.
    /// </summary>
    protected override void ClearCache() => strength = default;
}

public sealed class Elder(SPojoDomain domain) : Disciple(domain)
{
    public SList<int> Arts => GetNumList<int>(nameof(Arts));
}

/// <summary>A family whose base nobody is an object of.</summary>
public abstract class Beast(SPojoDomain domain) : SaveablePojo(domain), ISaveAsFamily
{
    /// <summary>
    /// The remembered list. It goes by reference to getter and setter, which can replace it when
    /// the attribute is removed or gets a new list.
    /// </summary>
    private SList<int>? bites;

    public SList<int>? Bites { get => GetNumListEx(nameof(Bites), ref bites); set => SetNumListEx(nameof(Bites), value, ref bites); }
}

public sealed class Tiger(SPojoDomain domain) : Beast(domain)
{
    public Seal Seal { get => GetUD<Seal>(nameof(Seal)); set => SaveUD(nameof(Seal), value); }
    public int Stripes { get => Get<int>(nameof(Stripes)); set => Save(nameof(Stripes), value); }
}

/// <summary>A struct that only the program knows how to store. Its converter fails in a way of its own.</summary>
public readonly record struct Seal(int Number)
{
    /// <summary>
    /// Runs when the module is loaded, before a test can touch a Tiger. Without a converter Seal
    /// could be neither read nor written.
    /// </summary>
    [ModuleInitializer]
    internal static void Register() => SPojoConfig.RegisterUserType(typeof(Seal), new Converter());

    private sealed class Converter : IUserTypeConverter
    {
        /// <summary>
        /// The word "broken" gives an exception of an unusual type, as any program's converter
        /// might. Other bad text fails in int.Parse with its usual exceptions.
        /// </summary>
        public object Load(ReadOnlySpan<char> str) => str is "broken" ? throw new Exception("no seal") : new Seal(int.Parse(str));
        public string SaveSimple(object obj) => $"{((Seal)obj).Number}";
    }
}

/// <summary>
/// The numbers are what is saved, so new members belong at the end; changing the order would change
/// the weather in old saves.
/// </summary>
public enum Weather { Clear, Rain, Snow }

namespace KXFrameWork.SPojo.Tests;

/// <summary>The root of a small graph that has an attribute of each kind.</summary>
public sealed class Sect(SPojoDomain domain) : SaveablePojoDynamic(domain), IMaxIDStore
{
    public string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
    public int Level { get => Get<int>(nameof(Level), 1); set => Save(nameof(Level), value); }
    public long Wealth { get => Get<long>(nameof(Wealth)); set => Save(nameof(Wealth), value); }
    public double Fame { get => Get<double>(nameof(Fame)); set => Save(nameof(Fame), value); }
    public float Luck { get => Get<float>(nameof(Luck)); set => Save(nameof(Luck), value); }
    public Weather Weather { get => (Weather)Get<int>(nameof(Weather)); set => Save(nameof(Weather), (int)value); }
    public DateTime Founded { get => GetDT(nameof(Founded)); set => SaveDT(nameof(Founded), value); }
    public Engine.Vector3 Place { get => GetUD<Engine.Vector3>(nameof(Place)); set => SaveUD(nameof(Place), value); }

    public Engine.Vector2Int Cell { get => GetUD<Engine.Vector2Int>(nameof(Cell)); set => SaveUD(nameof(Cell), value); }
    public Engine.Color Colour { get => GetUD<Engine.Color>(nameof(Colour)); set => SaveUD(nameof(Colour), value); }

    public Beast? Guard { get => GetPojo<Beast>(nameof(Guard)); set => SavePojo(nameof(Guard), value); }
    public Disciple? Master { get => GetPojo<Disciple>(nameof(Master)); set => SavePojo(nameof(Master), value); }
    public SList<Disciple> Disciples { get => GetList<Disciple>(nameof(Disciples)); set => SaveList(nameof(Disciples), value); }
    public SList<long> Scores { get => GetNumList<long>(nameof(Scores)); set => SaveNumList(nameof(Scores), value); }
    public SList<int> Ranks => GetNumList<int>(nameof(Ranks));
    public SList<float> Odds => GetNumList<float>(nameof(Odds));
    public SList<double> Prices => GetNumList<double>(nameof(Prices));
    public SList<string> Rules { get => GetStringList(nameof(Rules)); set => SaveStringList(nameof(Rules), value); }

    public SaveableIntDictionary Stock => GetPojoAutoCreate<SaveableIntDictionary>(nameof(Stock));
    public SaveableIntDictionary Prizes => GetPojoAutoCreate<SaveableIntDictionary>(nameof(Prizes));
    public SaveableLongDictionary Debts => GetPojoAutoCreate<SaveableLongDictionary>(nameof(Debts));
    public SaveableFloatDictionary Rates => GetPojoAutoCreate<SaveableFloatDictionary>(nameof(Rates));
    public SaveableNumberDictionary<double> Sums => GetPojoAutoCreate<SaveableNumberDictionary<double>>(nameof(Sums));
    public SaveableStrDictionary Notes => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Notes));
    public SaveableBeanDictionary<Disciple> Seats => GetPojoAutoCreate<SaveableBeanDictionary<Disciple>>(nameof(Seats));

    [SPojoPrivate] public int Secret { get => Get<int>(nameof(Secret)); set => Save(nameof(Secret), value); }
    [SPojoNeedFullControlToWrite] public int Rank { get => Get<int>(nameof(Rank)); set => Save(nameof(Rank), value); }

    /// <summary>Nothing that can be kept.</summary>
    public bool Open { get; set; }

    [SPojoIgnore] public int Size => Disciples.Count;

    public SaveableNumberDictionary<int> MaxIDDictSharedByAllSPojoRoot =>
        GetPojoAutoCreate<SaveableNumberDictionary<int>>(nameof(MaxIDDictSharedByAllSPojoRoot));
}

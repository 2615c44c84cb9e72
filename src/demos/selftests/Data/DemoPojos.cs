/*
 * Builds sample trees of saveable objects and checks that they survive a save and a load.
 * DemoSPojoRoot.CreateSimple fills the plain values, CreateFull adds nested objects to that
 * result, and FullTest saves the full tree, loads it into a second root and compares what both
 * save. The properties of DemoSPojoA have no fields behind them: their values go through the base
 * class under a key. MainPojo does the same for one dictionary, with a cache field that
 * FullCoverageTestConfig can switch off for reads.
 */
using Engine;

namespace KXFrameWork.SPojo.TestCase;

/// <summary>Everything that can be saved comes back.</summary>
public sealed class DemoSPojoRoot(SPojoDomain? domain = null) : SaveablePojo(domain)
{
    /// <summary>
    /// Roots, nested objects and dictionaries here are made with this one domain, which is shared
    /// with whoever else uses SharedDummyDomain.
    /// </summary>
    public static SPojoDomain TheDomain => SPojoTypeContext.SharedDummyDomain;

    public DemoSPojoA RealRoot { get => GetPojoAutoCreate<DemoSPojoA>(nameof(RealRoot)); set => SetPojo(nameof(RealRoot), value); }

    public static DemoSPojoRoot CreateSimple()
    {
        var root = TheDomain.CreateRoot<DemoSPojoRoot>(false, false);
        root.RealRoot = new(TheDomain)
        {
            IntValue = 999, Vector3Int = new(1, 2, 3), Vector3IntP = new(5, 6, 7), Vector3 = new(1.1f, 2.2f, 3.3f), SysVector4 = new(1.1f, 2.2f, 3.3f, 4.4f),
            MyCountry = Country.China, Color = new(0.5f, 0.5f, 0.5f), DateTimeValue = DateTime.Now, StringValue = "梯云纵身法",
            IntList = [55, 66], StringList = ["zid", "韬光养晦"],
            KeyValues = new Dictionary<string, string?> { ["远遁"] = "青龙" }.ToSaveable(TheDomain),
            IntKeyValues = new Dictionary<string, int> { ["天罡真气"] = 444 }.ToSaveable(TheDomain),
        };
        return root;
    }

    /// <summary>
    /// Puts a DemoSPojoA inside another in three places: as a single member, in a list and as a
    /// dictionary value. These inner objects set StringValue only, so their other attributes stay
    /// unset.
    /// </summary>
    public static DemoSPojoRoot CreateFull()
    {
        var root = CreateSimple();
        root.RealRoot.Sub0 = new(TheDomain) { StringValue = "负白#zid#水沁#青龙" };
        root.RealRoot.PojoList = [new(TheDomain) { StringValue = "白驹心决PVE" }];
        root.RealRoot.BeanKeyValues = new Dictionary<string, DemoSPojoA?> { ["xxx"] = new(TheDomain) { StringValue = "振奋心决" } }.ToSaveable(TheDomain);
        return root;
    }

    /// <returns>What came back, and how that is saved.</returns>
    public static (DemoSPojoRoot Loaded, System.Collections.Hashtable Saved) FullTest(bool outputJson)
    {
        // DateTimeValue differs from run to run, but both sides of the comparison stem from this
        // one object, so the clock isn't asked again.
        var full = CreateFull();
        var loaded = TheDomain.LoadRoot<DemoSPojoRoot>(full.Save(), false, false)!;
        var saved = loaded.Save();
        if (outputJson)
            Mini.Info("{0}", QuillJSONV2Facade.ToJsonByV2(saved).IndentJsonG());
        // 5 is the x that CreateSimple gave Vector3IntP, whose value is stored under another key
        // than its public name; this shows that the detour works.
        Check.Equal(5, loaded.RealRoot.Vector3IntP.x);
        Check.True(full.Save().EqualHashTable(saved));
        Mini.Success("KXFrameWork.SPojo.TestCase.DemoSPojoRoot.FullTest 成功");
        return (loaded, saved);
    }
}

/// <summary>An attribute of each kind.</summary>
public sealed class DemoSPojoA(SPojoDomain? domain = null) : SaveablePojo(domain)
{
    public int IntValue { get => Get(nameof(IntValue), 0); set => Save(nameof(IntValue), value); }
    public string? StringValue { get => Get(nameof(StringValue), null); set => Save(nameof(StringValue), value); }
    public DateTime DateTimeValue { get => GetDT(nameof(DateTimeValue)); set => SaveDT(nameof(DateTimeValue), value); }
    /// <summary>
    /// Stored as the enum's number, 2000 for Canada; an attribute that was never set reads as 0,
    /// which is China.
    /// </summary>
    public Country MyCountry { get => (Country)Get(nameof(MyCountry), 0); set => Save(nameof(MyCountry), (int)value); }

    public Vector3Int Vector3Int { get => GetUD<Vector3Int>(nameof(Vector3Int)); set => SaveUD(nameof(Vector3Int), value); }
    public Vector3 Vector3 { get => GetUD<Vector3>(nameof(Vector3)); set => SaveUD(nameof(Vector3), value); }
    public System.Numerics.Vector4 SysVector4 { get => GetUD<System.Numerics.Vector4>(nameof(SysVector4)); set => SaveUD(nameof(SysVector4), value); }
    public Color Color { get => GetUD<Color>(nameof(Color)); set => SaveUD(nameof(Color), value); }

    /// <summary>Saved under a name of its own.</summary>
    [SPojoIgnore] public Vector3Int Vector3IntP { get => _Vector3IntP; set => _Vector3IntP = value; }

    public SList<int> IntList { get => GetNumList<int>(nameof(IntList)); set => SaveNumList(nameof(IntList), value); }
    public SList<string> StringList { get => GetStringList(nameof(StringList)); set => SaveStringList(nameof(StringList), value); }
    public SList<DemoSPojoA> PojoList { get => GetList<DemoSPojoA>(nameof(PojoList)); set => SaveList(nameof(PojoList), value); }

    public DemoSPojoA? Sub0 { get => GetPojo<DemoSPojoA>(nameof(Sub0)); set => SavePojo(nameof(Sub0), value); }
    public SaveableStrDictionary? KeyValues { get => GetPojo<SaveableStrDictionary>(nameof(KeyValues)); set => SavePojo(nameof(KeyValues), value); }

    public SaveableNumberDictionary<int>? IntKeyValues
    {
        get => GetPojo<SaveableNumberDictionary<int>>(nameof(IntKeyValues));
        set => SavePojo(nameof(IntKeyValues), value);
    }

    public SaveableBeanDictionary<DemoSPojoA>? BeanKeyValues
    {
        get => GetPojo<SaveableBeanDictionary<DemoSPojoA>>(nameof(BeanKeyValues));
        set => SavePojo(nameof(BeanKeyValues), value);
    }

    /// <summary>
    /// Holds the real entry for Vector3IntP. The key is "_Vector3IntP", with the underscore, so
    /// renaming this private property changes the saved data.
    /// </summary>
    [SPojoInclude] private Vector3Int _Vector3IntP { get => GetUD<Vector3Int>(nameof(_Vector3IntP)); set => SaveUD(nameof(_Vector3IntP), value); }
}

/// <summary>The root that demos of synchronised data begin with. It takes members that nobody knew before.</summary>
public sealed class MainPojo(SPojoDomain? domain = null) : SaveablePojoDynamic(domain)
{
    private SaveableIntDictionary? intKeyValuesCache;

    [SPojoNeedFullControlToWrite]
    public SaveableIntDictionary IntKeyValues
    {
        get => FullCoverageTestConfig.UsingCachedAttr
            ? GetPojoAutoCreateEx(nameof(IntKeyValues), ref intKeyValuesCache)
            : GetPojoAutoCreate<SaveableIntDictionary>(nameof(IntKeyValues));
        // Writing passes the cache by ref whichever way the getter is set to read, so the cache
        // isn't bypassed while reads go without it.
        set => SetPojoAutoCreateEx(nameof(IntKeyValues), value, ref intKeyValuesCache);
    }
}

/// <summary>
/// The numbers are what gets saved, so changing one changes how saved data reads.
/// </summary>
public enum Country
{
    China = 0,
    USA = 1000,
    Canada = 2000,
}

public static class FullCoverageTestConfig
{
    /// <summary>Sample objects keep what they have read.</summary>
    public static bool UsingCachedAttr { get; set; } = true;
}

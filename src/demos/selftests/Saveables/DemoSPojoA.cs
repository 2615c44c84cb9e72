using Engine;

namespace KXFrameWork.SPojo.TestCase;

/// <summary>An attribute of each kind.</summary>
public sealed class DemoSPojoA(SPojoDomain? domain = null) : SaveablePojo(domain)
{
    public int IntValue { get => Get(nameof(IntValue), 0); set => Save(nameof(IntValue), value); }
    public string? StringValue { get => Get(nameof(StringValue), null); set => Save(nameof(StringValue), value); }
    public DateTime DateTimeValue { get => GetDT(nameof(DateTimeValue)); set => SaveDT(nameof(DateTimeValue), value); }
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

    [SPojoInclude] private Vector3Int _Vector3IntP { get => GetUD<Vector3Int>(nameof(_Vector3IntP)); set => SaveUD(nameof(_Vector3IntP), value); }
}

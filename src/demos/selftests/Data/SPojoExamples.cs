/*
 * Shows ways to declare attributes of a saveable object: Get and Save go to the base class under a
 * name, while the Ex variants also take a cache field by ref. SimpleTest puts one object through
 * TestValues, TestPojos and TestLists, which check that the cache fields follow reads and writes,
 * then seeds values and times a table of readers. The three tests share that object, and
 * TestValues expects an unset Name, so it has to start with a fresh one.
 */
namespace KXFrameWork.SPojo.Demo;

/// <summary>The ways to read an attribute, each kind with a cache and without.</summary>
public sealed class SPojoExample1(SPojoDomain? domain = null) : SaveablePojo(domain)
{
    private StringCache nameCache;
    /// <summary>
    /// Null means that nothing is cached, which a plain int couldn't tell from a stored 0.
    /// </summary>
    private int? serialNoCache;
    private AttrCache<int> serialNoCache2;
    private IntCache serialNoCache3;
    private SPojoExample2? subPojoAuto1Cache;
    private AttrCache<SPojoExample2?> subPojo1Cache;
    private SList<int>? nullIntList1Cache, intList1Cache;
    private SList<string>? stringList1Cache;
    private SList<SPojoExample2>? sPojoList1Cache;
    private SaveableNumberDictionary<int>? intKeyValues1Cache;

    public string? Name { get => GetEx(nameof(Name), ref nameCache, null); set => SetEx(nameof(Name), value, ref nameCache); }
    public string? Name1 { get => Get(nameof(Name1), null); set => Save(nameof(Name1), value); }

    public int SerialNo { get => GetExDONOTUSE(nameof(SerialNo), ref serialNoCache); set => SetExDONOTUSE(nameof(SerialNo), value, ref serialNoCache); }
    public int SerialNo1 { get => Get(nameof(SerialNo1), 0); set => Save(nameof(SerialNo1), value); }
    public int SerialNo2 { get => GetEx(nameof(SerialNo2), ref serialNoCache2); set => SetEx(nameof(SerialNo2), value, ref serialNoCache2); }
    public int SerialNo3 { get => GetEx(nameof(SerialNo3), ref serialNoCache3); set => SetEx(nameof(SerialNo3), value, ref serialNoCache3); }

    public SPojoExample2 SubPojoAuto0 { get => GetPojoAutoCreate<SPojoExample2>(nameof(SubPojoAuto0)); set => SavePojo(nameof(SubPojoAuto0), value); }

    /// <summary>
    /// Null can be written but isn't read back: it empties the attribute, and the next read creates
    /// a new object and caches it, as TestPojos checks.
    /// </summary>
    public SPojoExample2? SubPojoAuto1
    {
        get => GetPojoAutoCreateEx(nameof(SubPojoAuto1), ref subPojoAuto1Cache);
        set => SetPojoAutoCreateEx(nameof(SubPojoAuto1), value, ref subPojoAuto1Cache);
    }

    public SList<int> IntList0 { get => GetNumList<int>(nameof(IntList0)); set => SaveNumList(nameof(IntList0), value); }

    /// <summary>
    /// After null is written, the next read gives an empty list and caches it.
    /// </summary>
    public SList<int>? NullIntList1
    {
        get => GetNumListEx(nameof(NullIntList1), ref nullIntList1Cache);
        set => SetNumListEx(nameof(NullIntList1), value, ref nullIntList1Cache);
    }

    public SList<string> StringList0 { get => GetStringList(nameof(StringList0)); set => SaveStringList(nameof(StringList0), value); }

    public SList<string>? StringList1
    {
        get => GetStringListEx(nameof(StringList1), ref stringList1Cache);
        set => SetStringListEx(nameof(StringList1), value, ref stringList1Cache);
    }

    public SList<SPojoExample2> SPojoList0 { get => GetList<SPojoExample2>(nameof(SPojoList0)); set => SaveList(nameof(SPojoList0), value); }

    public SList<SPojoExample2>? SPojoList1
    {
        get => GetPojoListEx(nameof(SPojoList1), ref sPojoList1Cache);
        set => SetPojoListEx(nameof(SPojoList1), value, ref sPojoList1Cache);
    }

    public SaveableNumberDictionary<int> IntKeyValues0
    {
        get => GetPojoAutoCreate<SaveableNumberDictionary<int>>(nameof(IntKeyValues0));
        set => SavePojo(nameof(IntKeyValues0), value);
    }

    public SaveableNumberDictionary<int>? IntKeyValues1
    {
        get => GetPojoAutoCreateEx(nameof(IntKeyValues1), ref intKeyValues1Cache);
        set => SetPojoAutoCreateEx(nameof(IntKeyValues1), value, ref intKeyValues1Cache);
    }

    // The same attributes as those of two others, read in another way.

    [SPojoIgnore]
    public SPojoExample2? SubPojo1 { get => GetPojoEx(nameof(SubPojoAuto1), ref subPojo1Cache); set => SetPojoEx(nameof(SubPojoAuto1), value, ref subPojo1Cache); }

    /// <summary>
    /// Shares the stored attribute of IntList0 by using its name, but has a cache of its own, which
    /// the accessors of IntList0 don't pass along. SubPojo1 is tied to SubPojoAuto1 in the same
    /// way.
    /// </summary>
    [SPojoIgnore]
    public SList<int>? IntList1 { get => GetNumListEx(nameof(IntList0), ref intList1Cache); set => SetNumListEx(nameof(IntList0), value, ref intList1Cache); }

    /// <summary>Caches follow what is written; then each way to read is timed.</summary>
    public static void SimpleTest(int loop)
    {
        var p = new SPojoExample1(SPojoTypeContext.SharedDummyDomain);
        p.TestValues();
        p.TestPojos();
        p.TestLists();

        (p.Name, p.Name1, p.SerialNo1, p.SerialNo2, p.SerialNo3) = ("Merrow", "Celia", 222, 333, 444);
        // Both getters create a missing dictionary, so the entries can be set straight away.
        p.IntKeyValues0["abc"] = p.IntKeyValues1!["abc"] = 100;
        // Names with Old read without a cache field, names with New through one, so the times of a
        // pair can be set side by side.
        foreach (var (name, read) in new (string, Action)[]
        {
            ("OldInt", () => _ = p.SerialNo1), ("NewInt-Nullable", () => _ = p.SerialNo), ("NewInt-AttrCache<int>", () => _ = p.SerialNo2),
            ("NewInt-IntCache", () => _ = p.SerialNo3), ("OldString", () => _ = p.Name1), ("NewString", () => _ = p.Name),
            ("OldSPojoAttr", () => _ = p.SubPojoAuto0), ("NewSPojoAttr", () => _ = p.SubPojoAuto1), ("OldIntList", () => _ = p.IntList0.Count),
            ("NewIntList", () => _ = p.IntList1!.Count), ("OldIntKeyValues", () => _ = p.IntKeyValues0), ("NewIntKeyValues", () => _ = p.IntKeyValues1),
        })
        {
            // One read before the timer starts fills the cache or creates the object, so the loop
            // times repeated reads only. With a loop of 0 this read is still made.
            read();
            using var timer = ExeTimer.GetEndIndent(name, static line => KXUtils.Log(line));
            for (var i = 0; i < loop; i++)
                read();
        }
    }

    private void TestValues()
    {
        Check.Null(Name);
        foreach (var name in new[] { "Merrow", null })
        {
            Name = name;
            Check.Equal(name, Name);
        }
        // The tuple is evaluated from left to right: reading SerialNo gives 0 for the unset
        // attribute and fills the cache, so the cache then shows 0. The other way round it would
        // still show null.
        Check.Equal((0, (int?)0), (SerialNo, serialNoCache));
        SerialNo = 111;
        Check.Equal((111, (int?)111), (SerialNo, serialNoCache));
    }

    private void TestPojos()
    {
        SubPojoAuto0 = new(Domain);
        // Writing SubPojoAuto0 goes to another name and must not touch this cache.
        Check.Null(subPojoAuto1Cache);
        // The first round clears an attribute that was never set; later rounds clear one that
        // holds an assigned object.
        for (var i = 0; i < 3; i++)
        {
            SubPojoAuto1 = null;
            Check.Null(subPojoAuto1Cache);
            Check.True(SubPojoAuto1 is not null && SubPojoAuto1 == subPojoAuto1Cache);
            var other = new SPojoExample2(Domain);
            SubPojoAuto1 = other;
            Check.True(SubPojoAuto1 == other && subPojoAuto1Cache == other);
        }
    }

    private void TestLists()
    {
        IntList0.AddG(100, 101, 102, 103);
        NullIntList1 = null;
        Check.True(NullIntList1 is { Count: 0 } && NullIntList1 == nullIntList1Cache);
        for (var i = 0; i < 3; i++)
        {
            // In the first round the cache is empty because IntList0 was filled through its own
            // property; later, because writing null at the end of the round cleared it.
            Check.Null(intList1Cache);
            var list = IntList1!.AddG(100, 101, 102, 103);
            Check.True(IntList1 == list && intList1Cache == list);
            IntList1 = null;
        }
    }
}

/// <summary>
/// Serves as the nested object of SPojoExample1, alone and in lists. TestPojos passes on the
/// parent's Domain when it makes one.
/// </summary>
public sealed class SPojoExample2(SPojoDomain? domain = null) : SaveablePojo(domain)
{
    private StringCache nameCache;

    public string? Name { get => GetEx(nameof(Name), ref nameCache, null); set => SetEx(nameof(Name), value, ref nameCache); }
}

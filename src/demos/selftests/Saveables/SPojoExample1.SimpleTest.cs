namespace KXFrameWork.SPojo.Demo;

public sealed partial class SPojoExample1
{
    /// <summary>Caches follow what is written; then each way to read is timed.</summary>
    public static void SimpleTest(int loop)
    {
        var p = new SPojoExample1(SPojoTypeContext.SharedDummyDomain);
        p.TestValues();
        p.TestPojos();
        p.TestLists();

        (p.Name, p.Name1, p.SerialNo1, p.SerialNo2, p.SerialNo3) = ("Merrow", "Celia", 222, 333, 444);
        p.IntKeyValues0["abc"] = p.IntKeyValues1!["abc"] = 100;
        foreach (var (name, read) in new (string, Action)[]
        {
            ("OldInt", () => _ = p.SerialNo1), ("NewInt-Nullable", () => _ = p.SerialNo), ("NewInt-AttrCache<int>", () => _ = p.SerialNo2),
            ("NewInt-IntCache", () => _ = p.SerialNo3), ("OldString", () => _ = p.Name1), ("NewString", () => _ = p.Name),
            ("OldSPojoAttr", () => _ = p.SubPojoAuto0), ("NewSPojoAttr", () => _ = p.SubPojoAuto1), ("OldIntList", () => _ = p.IntList0.Count),
            ("NewIntList", () => _ = p.IntList1!.Count), ("OldIntKeyValues", () => _ = p.IntKeyValues0), ("NewIntKeyValues", () => _ = p.IntKeyValues1),
        })
        {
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
        Check.Equal((0, (int?)0), (SerialNo, serialNoCache));
        SerialNo = 111;
        Check.Equal((111, (int?)111), (SerialNo, serialNoCache));
    }

    private void TestPojos()
    {
        SubPojoAuto0 = new(Domain);
        Check.Null(subPojoAuto1Cache);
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
            Check.Null(intList1Cache);
            var list = IntList1!.AddG(100, 101, 102, 103);
            Check.True(IntList1 == list && intList1Cache == list);
            IntList1 = null;
        }
    }
}

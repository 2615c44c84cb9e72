namespace KXFrameWork.SPojo.TestCase;

/// <summary>Everything that can be saved comes back.</summary>
public sealed class DemoSPojoRoot(SPojoDomain? domain = null) : SaveablePojo(domain)
{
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
        var full = CreateFull();
        var loaded = TheDomain.LoadRoot<DemoSPojoRoot>(full.Save(), false, false)!;
        var saved = loaded.Save();
        if (outputJson)
            Mini.Info("{0}", QuillJSONV2Facade.ToJsonByV2(saved).IndentJsonG());
        Check.Equal(5, loaded.RealRoot.Vector3IntP.x);
        Check.True(full.Save().EqualHashTable(saved));
        Mini.Success("KXFrameWork.SPojo.TestCase.DemoSPojoRoot.FullTest 成功");
        return (loaded, saved);
    }
}

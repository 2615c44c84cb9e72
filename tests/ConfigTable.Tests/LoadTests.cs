using ConfigTables.Rows;

namespace ConfigTables;

public class LoadTests
{
    private readonly FakeLoader loader = new();
    private readonly ConfigTableBasic tables;

    public LoadTests()
    {
        LoadContext.GlobalEnableIndex = true;
        tables = new(TestTables.NewContext(loader: loader, enableSubBeanIndex: true));
    }

    public static TheoryData<string, LoadStatus> Files => new()
    {
        { "good", LoadStatus.OK },
        { "none", LoadStatus.NULL_DATA },
        { "unreadable", LoadStatus.NULL_DATA },
        { "not packed", LoadStatus.UNPACK_ERROR },
        { "cut off", LoadStatus.DESERILATION_ERROR },
        { "only a head", LoadStatus.DESERILATION_ERROR },
        { "a row that refuses", LoadStatus.INITBIND_ERROR },
    };

    [Theory]
    [MemberData(nameof(Files))]
    public void ALoadEndsWithAStatus(string file, LoadStatus expected)
    {
        var plain = Plain(new HeroRow { id = "a" }, new HeroRow { id = "b" });
        loader.List = () => file switch
        {
            "good" => Pack(plain),
            "none" => null,
            "unreadable" => throw new IOException("busy"),
            "not packed" => plain,
            "cut off" => Pack(plain[..^4]),
            "only a head" => Pack(plain[..17]),
            _ => Pack(Plain(new HeroRow { hp = -1 })),
        };

        Assert.Equal(expected, tables.InitSync(null, null, update: false));

        Assert.Equal((expected, true), (tables.Status, tables.IsInited));
        Assert.Equal(expected == LoadStatus.OK ? ["a", "b"] : [], tables.GetAll<HeroRow>().Select(static one => one.PK));
    }

    [Fact]
    public void RowsAreBoundAndFoundByTypeAndKeyAlsoWithinOthers()
    {
        loader.List = () => Pack(Plain(
            new HeroRow { id = "a", Title = "剑客" },
            new ArmorSetRow { id = "s", parts = [new() { id = 7, name = "盔" }, new() { id = 8 }] }));

        tables.InitSync(null, null, update: false);

        Assert.Equal("剑客a", tables.Get<HeroRow>("a")!.Label);
        Assert.Same(tables.Get<ArmorSetRow>("s")!.parts[0], tables.Get<ArmorRow>("7"));
        Assert.Equal(2, tables.GetCount<ArmorRow>());
        Assert.All(["", null, "7"], key => Assert.Null(tables.Get<HeroRow>(key)));
    }

    [Fact]
    public void ALoadedTableIsLoadedAgainOnlyOnDemand()
    {
        var row = new HeroRow { id = "a" };
        loader.List = () => Pack(Plain(row));
        tables.InitSync(null, null, update: false);
        row.id = "b";

        tables.InitSync(null, null, update: false);
        Assert.Throws<Exception>(() => tables.StartInitAsync(null, null, update: false));
        Assert.True(tables.Has<HeroRow>("a"));

        tables.ForceReSync(null, null, update: false);
        Assert.True(tables.Has<HeroRow>("b") && !tables.Has<HeroRow>("a"));
    }

    [Fact]
    public void TablesCanBeReadAsSoonAsALoadInTheBackgroundHasEnded()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a" }));
        loader.PreferStream = true;

        tables.StartInitAsync(null, null, update: false);
        SpinWait.SpinUntil(() => tables.IsInited);

        Assert.Equal(LoadStatus.OK, tables.Status);
        Assert.True(tables.Has<HeroRow>("a"));
    }

    [Fact]
    public void RowsCantBeReadWhileTheyAreBound()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a" }));
        tables.InitSync(null, null, update: false);

        using (tables.RunTimeFrozenChecker.TempFrozen("test"))
        {
            Assert.Throws<Exception>(() => tables.Get<HeroRow>("a"));
            Assert.Equal(1, tables.GetCount<HeroRow>());
        }
    }

    [Fact]
    public void RowsAreChosen()
    {
        loader.List = () => Pack(Plain([.. Enumerable.Range(0, 5).Select(static i => new HeroRow { id = "h" + i, hp = i })]));
        tables.InitSync(null, null, update: false);

        Assert.Equal("h3", tables.Find<HeroRow>(3, static (hp, row) => row.hp == (int)hp!)!.id);
        Assert.Equal(["h3", "h4"], tables.Filter<HeroRow, int>(3, static (hp, row) => row.hp >= hp).Select(static one => one.id));
        Assert.Equal([0, 1], tables.Select<HeroRow, int, int>(2, static (hp, row) => row.hp < hp, static row => row.hp));
        Assert.Equal("h4", tables.GetAt<HeroRow>(4)!.id);
        Assert.Null(tables.GetAt<HeroRow>(5));
        Assert.NotNull(tables.GetRandom<HeroRow>());
    }

    private byte[] Plain(params BaseBean[] rows) => tables.CTProtoBufTools.SerializeBeanList([.. rows], EncodingType.RAW).Rows;
    private static byte[] Pack(byte[] plain) => KXPackToolEx.DeflateZip_EasyDes(plain);
}

/*
 * Takes tables through whole loads: a test puts packed rows into the fake loader, calls InitSync
 * or one of its relatives, then checks the status and the rows. Plain serializes rows to a list,
 * and Pack compresses and encrypts it, the form in which the loader hands out files. List is
 * called during a load, so setting it anew before an update gives that update other data. Bad data
 * ends as a LoadStatus, while wrong use, such as reading frozen tables, throws.
 */
using ConfigTableTests.Rows;

namespace ConfigTableTests;

public class LoadTests
{
    private readonly FakeLoader loader = new();
    private readonly ConfigTableBasic tables;

    public LoadTests()
    {
        // This switch is static and holds for the whole process. It is set before the tables are
        // made, next to the context's own index option, because tests here look up armor rows that
        // exist only inside sets.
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
    public void A_load_ends_with_a_status(string file, LoadStatus expected)
    {
        var plain = Plain(new HeroRow { id = "a" }, new HeroRow { id = "b" });
        // The lambda runs inside InitSync, so the IOException comes out of the loader's call and
        // has to end as a status too. The shortened lists are packed whole, which lets unpacking
        // succeed and moves the failure to reading the rows. An hp of -1 gets through reading and
        // makes InitBind throw.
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

        // A failed load counts as inited too and leaves no rows, so only Status tells it from a
        // load of an empty list.
        Assert.Equal((expected, true), (tables.Status, tables.IsInited));
        Assert.Equal(expected == LoadStatus.OK ? ["a", "b"] : [], tables.GetAll<HeroRow>().Select(static one => one.PK));
    }

    [Fact]
    public void Rows_are_bound_and_found_by_type_and_key_also_within_others()
    {
        loader.List = () => Pack(Plain(
            new HeroRow { id = "a", Title = "剑客" },
            new ArmorSetRow { id = "s", parts = [new() { id = 7, name = "盔" }, new() { id = 8 }] }));

        tables.InitSync(null, null, update: false);

        Assert.Equal("剑客a", tables.Get<HeroRow>("a")!.Label);
        // The index holds the very object inside the set, not a copy, and its key is the number 7
        // as text.
        Assert.Same(tables.Get<ArmorSetRow>("s")!.parts[0], tables.Get<ArmorRow>("7"));
        Assert.Equal(2, tables.GetCount<ArmorRow>());
        // An empty key, null and the key of another type's row give null, not an exception.
        Assert.All(["", null, "7"], key => Assert.Null(tables.Get<HeroRow>(key)));
    }

    [Fact]
    public void Rows_of_a_mod_change_nothing_that_isnt_for_mods()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a" }, new ArmorSetRow { id = "s", parts = [new() { id = 7, name = "盔" }] }));
        tables.InitSync(null, null, update: false);

        // The type ArmorRow and the member parts are both NotForMods. Of this mod, the hero's hp
        // and the new set t come through, while the armor rows 9 and 8 and the name 锅 have to
        // vanish.
        var mod = Pack(Plain(
            new HeroRow { id = "a", hp = 5 }, new ArmorRow { id = 9 },
            new ArmorSetRow { id = "s", parts = [new() { id = 7, name = "锅" }] }, new ArmorSetRow { id = "t", parts = [new() { id = 8 }] }));
        Assert.Equal(LoadStatus.OK, tables.AddMod(mod, "mod"));

        Assert.Equal(5, tables.Get<HeroRow>("a")!.hp);
        Assert.Equal("盔", Assert.Single(tables.GetAll<ArmorRow>()).name);
        Assert.Same(tables.Get<ArmorRow>("7"), Assert.Single(tables.Get<ArmorSetRow>("s")!.parts));
        // The set t arrives without parts: the member is null, not the empty array that its
        // initializer gives.
        Assert.Null(tables.Get<ArmorSetRow>("t")!.parts);
    }

    [Fact]
    public void A_loaded_table_is_loaded_again_only_on_demand()
    {
        var row = new HeroRow { id = "a" };
        // The row is serialized anew at each call, so a load that really ran again would bring in
        // the changed id b.
        loader.List = () => Pack(Plain(row));
        tables.InitSync(null, null, update: false);
        row.id = "b";

        tables.InitSync(null, null, update: false);
        // A second InitSync passes silently, while a start in the background throws; both leave
        // the rows as they were.
        Assert.Throws<Exception>(() => tables.StartInitAsync(null, null, update: false));
        Assert.True(tables.Has<HeroRow>("a"));

        tables.ForceReSync(null, null, update: false);
        Assert.True(tables.Has<HeroRow>("b") && !tables.Has<HeroRow>("a"));
    }

    [Fact]
    public void Tables_can_be_read_as_soon_as_a_load_in_the_background_has_ended()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a" }));
        loader.PreferStream = true;

        tables.StartInitAsync(null, null, update: false);
        // IsInited has to turn true last, because status and rows are read right after it without
        // a lock.
        SpinWait.SpinUntil(() => tables.IsInited);

        Assert.Equal(LoadStatus.OK, tables.Status);
        Assert.True(tables.Has<HeroRow>("a"));
    }

    [Fact]
    public void Rows_cant_be_read_while_they_are_bound()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a" }));
        tables.InitSync(null, null, update: false);

        // Inside the scope Get is refused, but GetCount still answers.
        using (tables.RunTimeFrozenChecker.TempFrozen("test"))
        {
            Assert.Throws<Exception>(() => tables.Get<HeroRow>("a"));
            Assert.Equal(1, tables.GetCount<HeroRow>());
        }
    }

    [Fact]
    public void Lazy_tables_refuse_an_update_before_they_read_it()
    {
        var (v2, v4) = (Path.GetTempFileName(), Path.GetTempFileName());
        // The upgrade works from file to file, hence the two temporary files.
        File.WriteAllBytes(v2, Plain(new HeroRow { id = "a" }));
        tables.CTProtoBufTools.UpgradeBeanListToV4(v2, v4, useStrLib: true, EncodingType.UTF8, null);
        loader.List = () => Pack(File.ReadAllBytes(v4));
        Assert.Equal(LoadStatus.OK, tables.InitSync(null, null, update: false));

        // This update is cut off. Had it been read, the status would be DESERILATION_ERROR;
        // INITBIND_ERROR shows that it was refused earlier, and the old row stays.
        loader.List = () => Pack(Plain(new HeroRow { id = "b" })[..^4]);
        Assert.Equal(LoadStatus.INITBIND_ERROR, tables.InitSync(null, null, update: true));
        Assert.True(tables.Has<HeroRow>("a"));
    }

    [Fact]
    public void An_update_keeps_other_rows_and_changes_those_with_a_hot_fix()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a", hp = 1 }, new HeroRow { id = "b", hp = 2, Title = "剑客" }));
        tables.InitSync(null, null, update: false);
        var before = tables.Get<HeroRow>("b");

        // Four cases in one update: a has no hot fix mark and is replaced whole, b gets only hp
        // and loses its title, ghost finds no row to change and is dropped, c is new with the
        // default hp of 10. ClearFields has the XML name, title, not that of the property.
        loader.List = () => Pack(Plain(
            new HeroRow { id = "a", hp = 3 },
            new HeroRow { id = "b", hp = 4, KXFrameWork_IsHotFix = true, KXFrameWork_HotFixFields = "hp", KXFrameWork_ClearFields = "title" },
            new HeroRow { id = "ghost", KXFrameWork_IsHotFix = true },
            new HeroRow { id = "c" }));
        Assert.Equal(LoadStatus.OK, tables.InitSync(null, null, update: true));

        Assert.Equal([("a", 3), ("b", 4), ("c", 10)], tables.GetAll<HeroRow>().Select(static one => (one.id, one.hp)));
        // A hot fix writes into the existing object and binds it again: Label was 剑客b and is b now
        // that the title is gone.
        Assert.Same(before, tables.Get<HeroRow>("b"));
        Assert.Equal("b", before!.Label);
    }

    [Fact]
    public void A_patch_is_applied_before_anybody_reads()
    {
        loader.List = () => Pack(Plain(new HeroRow { id = "a" }, new HeroRow { id = "b" }));
        // The fake loader hands out Patch only together with the stream.
        loader.PreferStream = true;
        loader.Patch = tables.CTProtoBufTools.Serialize(new BeanDictPatch
        {
            Removed = [new() { Type = typeof(HeroRow).FullName, PKList = ["a"] }],
            Added = [new HeroRow { id = "c", Title = "新" }],
            Replaced = [new HeroRow { id = "b", hp = 5 }],
        });

        Assert.Equal(LoadStatus.OK, tables.InitSync(null, null, update: false));

        // Sorted first, so the test doesn't fix the place of added rows.
        Assert.Equal([("b", 5), ("c", 10)], tables.GetAll<HeroRow>().Select(static one => (one.id, one.hp)).Order());
        // Rows added by a patch are bound as well: Title and id give 新c.
        Assert.Equal("新c", tables.Get<HeroRow>("c")!.Label);
    }

    [Fact]
    public void Rows_of_an_xml_file_are_loaded_at_once()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, "<root><hero id='a' hp='7'/></root>");
        try
        {
            // Loading from XML needs no InitSync before it. An element without a row type, like
            // ghost below, makes the update throw.
            Assert.Equal(7, tables.LoadFromXML(file).Get<HeroRow>("a")!.hp);
            File.WriteAllText(file, "<root><ghost/></root>");
            Assert.Throws<Exception>(() => tables.UpdateFromXML(file));
        }
        finally
        {
            File.Delete(file);
        }
    }

    [Fact]
    public void Rows_are_chosen()
    {
        loader.List = () => Pack(Plain([.. Enumerable.Range(0, 5).Select(static i => new HeroRow { id = "h" + i, hp = i })]));
        tables.InitSync(null, null, update: false);

        // The first argument is passed on to the predicate, which lets the lambdas be static and
        // capture nothing. Here it arrives as an object, hence the cast.
        Assert.Equal("h3", tables.Find<HeroRow>(3, static (hp, row) => row.hp == (int)hp!)!.id);
        Assert.Equal(["h3", "h4"], tables.Filter<HeroRow, int>(3, static (hp, row) => row.hp >= hp).Select(static one => one.id));
        Assert.Equal([0, 1], tables.Select<HeroRow, int, int>(2, static (hp, row) => row.hp < hp, static row => row.hp));
        Assert.Equal("h4", tables.GetAt<HeroRow>(4)!.id);
        // Five rows have the places 0 to 4; a place behind them gives null.
        Assert.Null(tables.GetAt<HeroRow>(5));
        Assert.NotNull(tables.GetRandom<HeroRow>());
    }

    private byte[] Plain(params BaseBean[] rows) => tables.CTProtoBufTools.SerializeBeanList([.. rows], EncodingType.RAW).Rows;
    private static byte[] Pack(byte[] plain) => KXPackToolEx.DeflateZip_EasyDes(plain);
}

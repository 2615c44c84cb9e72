/*
 * Checks that a patch made from two sets of rows turns the older set into the newer one, and that
 * objects nested in a row are exchanged with it. Rows groups loose beans by runtime type and then
 * by key, the shape that GenPatch and DefaultBeanHolderImpl take. Both tests end in
 * ConfigTableBasic.Patch, which changes the holder it is given.
 */
using ConfigTables.Rows;

namespace ConfigTables.Design;

public class PatchTests
{
    private static Dictionary<Type, Dictionary<string, BaseBean>> Rows(params BaseBean[] rows) => rows
        .GroupBy(static row => row.GetType()).ToDictionary(static type => type.Key, static type => type.ToDictionary(static row => row.PK));

    [Fact]
    public void A_patch_makes_the_newer_rows_of_the_older_ones()
    {
        // "same" stands on both sides as separate instances, so it stays out of the patch only if
        // rows are compared by content.
        BaseBean[] older = [new HeroRow { id = "same" }, new HeroRow { id = "gone" }, new HeroRow { id = "other", hp = 1 }, new ArmorRow { id = 1 }];
        BaseBean[] newer = [new HeroRow { id = "other", hp = 2 }, new HeroRow { id = "new" }, new HeroRow { id = "same" }, new ArmorSetRow { id = "s" }];
        var patch = BeanDictPatch.GenPatch(Rows(older), Rows(newer));

        Assert.Equal(["1", "gone"], patch.Removed!.SelectMany(static one => one.PKList!));
        Assert.Equal(["s", "new"], patch.Added!.Select(static row => row.PK));
        Assert.Equal(["other"], patch.Replaced!.Select(static row => row.PK));

        var tools = TestTables.NewContext().PBTools;
        var read = tools.Deserialize<BeanDictPatch>(tools.Serialize(patch))!;
        var holder = new DefaultBeanHolderImpl(Rows(older));
        var types = new DorrinContext("patch");
        types.AddAssemblies("test", typeof(HeroRow).Assembly);
        ConfigTableBasic.Patch(holder, read, "test", 0, 0, [], 0, 0, types);
        Assert.Equal(newer.Select(static row => row.PK).Order(), holder.NewBeanDict.Values.SelectMany(static rows => rows.Keys).Order());
        Assert.Equal(2, ((HeroRow)holder.Get(typeof(HeroRow), "other")!).hp);
    }

    [Fact]
    public void What_lies_within_a_row_goes_with_it()
    {
        (LoadContext.GlobalEnableIndex, LoadContext.I.EnableIndex) = (true, true);
        LoadContext.I.Reset();
        var holder = new DefaultBeanHolderImpl(Rows(new ArmorSetRow { id = "s", parts = [new() { id = 7 }, new() { id = 8 }] }));
        ConfigTableBasic.Patch(holder, new() { Replaced = [new ArmorSetRow { id = "s", parts = [new() { id = 8 }] }] }, "test", 0, 0, [], 0, 0, new("patch"));
        // The old set held parts 7 and 8 and the new one holds 8, so a 7 or a second 8 here would
        // be left over from the old row.
        Assert.Equal(["8"], LoadContext.I.Reset()!.OfType<ArmorRow>().Select(static row => row.PK));
        LoadContext.I.EnableIndex = false;
    }
}

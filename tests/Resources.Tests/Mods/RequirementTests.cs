using MLib.Files;

namespace Resources.Tests.Mods;

public class RequirementTests : TestMods
{
    private static string Name(int i) => $"ab#m{i}#1";

    private static void WriteRequiring(string name, params string[] required) =>
        Write(name, ("Interface/requires.txt", string.Join('\n', required.Select(static one => one + "  // needed"))));

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Every_mod_comes_after_all_that_it_needs(int seed)
    {
        const int Count = 40;
        var random = new Random(seed);
        var ids = Enumerable.Range(0, Count).ToArray();
        random.Shuffle(ids);
        // A mod only needs those before it in some order, so there is no circle. Many ways lead to the same mods.
        var needs = new Dictionary<string, string[]>();
        for (var i = 0; i < Count; i++)
            needs[Name(ids[i])] = [.. ids[..i].Where(_ => random.Next(3) == 0).Select(Name)];
        foreach (var (name, required) in needs)
            WriteRequiring(name, required);
        var names = needs.Keys.ToArray();
        random.Shuffle(names);

        var order = RequiresInfo.AutoOrderMods4RuntimeLoad(names);

        Assert.Equal(names.Order(), order.Order());
        Assert.All(needs, one => Assert.All(one.Value, required => Assert.True(order.IndexOf(required) < order.IndexOf(one.Key))));
        RequiresInfo.CheckRequiresForRuntimeLoad(order);
        Assert.Equal(order, RequiresInfo.AutoOrderMods4RuntimeLoad(order));
    }

    [Fact]
    public void A_mod_moves_only_behind_what_it_needs()
    {
        var (a, b, c) = (Name(1), Name(2), Name(3));
        WriteRequiring(a, c);
        WriteRequiring(b);
        WriteRequiring(c);
        Assert.Equal([b, c, a], RequiresInfo.AutoOrderMods4RuntimeLoad([a, b, c]));
        var e = Assert.Throws<ModOrderException>(() => RequiresInfo.CheckRequiresForRuntimeLoad([a, b, c]));
        Assert.Equal((c, a), (e.ModBase, e.ModSub));
    }

    [Fact]
    public void A_circle_is_told_with_its_way_round()
    {
        var (a, b, c) = (Name(1), Name(2), Name(3));
        WriteRequiring(a, b);
        WriteRequiring(b, c);
        WriteRequiring(c, b);
        Assert.Equal([b, c, b], Assert.Throws<CircularRequireException>(() => RequiresInfo.ReadAllRequires([a, b, c])).Mods);
        WriteRequiring(a, a);
        Assert.Equal($"循环引用异常 [{a} > {a} > {a}]", Assert.Throws<CircularRequireException>(() => RequiresInfo.ReadAllRequires([a])).Message);
        Assert.Throws<ModMissingException>(() => RequiresInfo.ReadAllRequires([b]));
    }

    [Fact]
    public void What_cannot_be_loaded_is_left_out_with_those_that_need_it()
    {
        WriteRequiring(Name(1), Name(2).ToUpperInvariant());
        WriteRequiring(Name(2));
        WriteRequiring(Name(3), Name(4));
        WriteRequiring(Name(4), "ab#missing#1");
        WriteRequiring(Name(5), Name(6));
        WriteRequiring(Name(6), Name(5));
        Write(Name(7), ("Interface/overrides.txt", "nonsense >"));
        WriteRequiring(Name(8), Name(7));
        Write(Name(9), ("Interface/overrides.txt", "Config/a > :/a"));
        Write(Name(10), ("RES/a.lua", ""));
        File.CreateSymbolicLink(Folder.Sub(Name(10)).Sub("RES/b.lua"), "/dev/zero");
        Assert.Equal([Name(2), Name(1)], ModPathHelper.AllModNamesRuntimeAutoOrdered());
    }

    /// <summary>What is in it could still be opened by its name.</summary>
    [Fact]
    public void A_link_hides_in_no_folder_that_cant_be_listed()
    {
        if (OperatingSystem.IsWindows())
            return;
        var folder = Write(Name(1), ("RES/dark/a.lua", "")).Sub("RES/dark");
        File.CreateSymbolicLink(folder.Sub("b.lua"), "/dev/zero");
        File.SetUnixFileMode(folder, UnixFileMode.UserExecute);
        try
        {
            Assert.Empty(ModPathHelper.AllModNamesRuntimeAutoOrdered());
        }
        finally
        {
            File.SetUnixFileMode(folder, UnixFileMode.UserExecute | UnixFileMode.UserWrite | UnixFileMode.UserRead);
        }
    }

    /// <summary>It may belong to another user, who played here before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mark_that_cant_be_written_keeps_no_game_from_starting(bool hasMods)
    {
        if (hasMods)
            Write(Name(1), ("RES/a.lua", ""));
        var place = KXAppEngine.InTemp("StartsWithMods");
        place.SafeDeleteFile();
        place.CreateDir();
        try
        {
            Assert.Null(ModsAtStart.Begin());
        }
        finally
        {
            ModsAtStart.IsLoading = false;
            ModsAtStart.Left();
            place.DelFolder();
        }
    }

    [Theory]
    [InlineData(UnixFileMode.UserExecute)]
    [InlineData(UnixFileMode.UserRead)]
    public void A_folder_that_an_archive_has_shut_keeps_no_game_from_starting(UnixFileMode left)
    {
        if (OperatingSystem.IsWindows())
            return;
        Write(Name(1), ("RES/a.lua", ""));
        var before = File.GetUnixFileMode(Folder);
        File.SetUnixFileMode(Folder, left);
        try
        {
            Assert.Null(ModsAtStart.Begin());
            _ = ModPathHelper.AllModNamesRuntimeAutoOrdered();
        }
        finally
        {
            File.SetUnixFileMode(Folder, before);
            ModsAtStart.IsLoading = false;
            ModsAtStart.Left();
        }
    }

    [Fact]
    public void A_folder_deeper_than_any_path_keeps_no_game_from_starting()
    {
        var levels = string.Join('/', Enumerable.Repeat(new string('d', 200), 12));
        var (half, place) = (Folder.Sub("half"), Write(Name(1)).Sub(levels).CreateDir().Sub("half"));
        half.Sub(levels).CreateDir();
        Directory.Move(half, place);
        try
        {
            Assert.Null(ModsAtStart.Begin());
            Assert.Empty(ModPathHelper.AllModNamesRuntimeAutoOrdered());
        }
        finally
        {
            ModsAtStart.IsLoading = false;
            ModsAtStart.Left();
            Directory.Move(place, half);
        }
    }
}

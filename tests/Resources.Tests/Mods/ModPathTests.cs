using MLib.Files;

namespace Resources.Tests.Mods;

public class ModCopyTests : TestMods
{
    private const string Mod = "ab#lantern#1";

    public override void Dispose()
    {
        (ResourceLoaderConfig.StreamedModFirstUD, ResourceLoaderConfig.ExternalModFirstUD) = (null, null);
        base.Dispose();
    }

    [Theory]
    [InlineData("deployed", ModType.Deployed)]
    [InlineData("streamed", ModType.Streamed)]
    [InlineData("external", ModType.External)]
    [InlineData("deployed streamed external", ModType.Deployed)]
    [InlineData("streamed external", ModType.External)]
    [InlineData("deployed external, external first", ModType.External)]
    [InlineData("deployed streamed external, streamed first", ModType.Streamed)]
    [InlineData("deployed, external first, streamed first", ModType.Deployed)]
    public void One_of_several_copies_is_taken(string situation, ModType taken)
    {
        var copies = situation.Split(',')[0];
        var external = TestHost.Folder.Sub("elsewhere");
        if (copies.Contains("deployed"))
            Write(Mod);
        if (copies.Contains("streamed"))
        {
            Write(Mod);
            ModPathHelper.BuildStreamedMods([Mod]);
            ModPathHelper.PrepareStreamedMods();
            if (!copies.Contains("deployed"))
                Folder.ClearDirectory();
        }
        if (copies.Contains("external"))
            ModPathHelper.SetExternalMods([new() { ModName = Mod, DeployRoot = external.CreateDir() }]);
        ResourceLoaderConfig.ExternalModFirstUD = situation.Contains("external first");
        ResourceLoaderConfig.StreamedModFirstUD = situation.Contains("streamed first");

        Assert.Equal([Mod], ModPathHelper.AllModNamesRuntime);
        Assert.Equal(taken, new ModAgent(Mod).Type);
    }

    [Fact]
    public void A_folder_that_a_player_copied_with_capitals_is_found()
    {
        Write("Ab#Lantern#1", ("RES/a.txt", "a"));
        Assert.Equal([Mod], ModPathHelper.AllModNamesRuntimeAutoOrdered());
        Assert.Equal(["Assets/ZelUser.Mod/ab#lantern#1/RES/a.txt"], new ModAgent(Mod).SearchByFolder("RES/"));
    }

    [Fact]
    public void The_old_folder_of_mods_gives_way_to_the_new_one()
    {
        var old = WriteTo(ModPathHelper.AllModDeployRootLegacy.Sub(Mod));
        Assert.Equal(old, new ModAgent(Mod).Root);

        var current = Write(Mod);
        Assert.Equal(current, new ModAgent(Mod).Root);
        Assert.False(old.ExistsAsFolder());
        Assert.Equal(current, new ModAgent(Mod).Root);
        Assert.False(ModPathHelper.AllModDeployRootLegacy.ExistsAsFolder());
    }

    [Fact]
    public void No_key_leads_out_of_the_folder()
    {
        Write(Mod);
        var secret = TestHost.Folder.Sub("files/secret.txt");
        secret.WriteAllText("secret");
        var agent = new ModAgent(Mod);
        Assert.Equal(agent.Root.Sub("RES/a.png"), agent.GetNonABSAssetRealPath(agent.AssetKeyRoot + "RES/a.png"));
        foreach (var way in (string[])["RES/../../../secret.txt", "../../secret.txt", "/../../secret.txt"])
            Assert.ThrowsAny<Exception>(() => agent.GetNonABSAssetRealPath(agent.AssetKeyRoot + way));
        Assert.ThrowsAny<Exception>(() => agent.SearchByFolder("RES/../../../"));
        Assert.Null(agent.ReadConfig("../../../secret.txt"));
        // Others look at what lies there.
        File.Delete(secret);
    }

    [Fact]
    public void External_mods_are_checked_one_by_one()
    {
        var elsewhere = TestHost.Folder.Sub("external");
        ExternalModDef Def(string? name, string folder, params string[] bundles) => new()
        {
            ModName = name,
            DeployRoot = WriteTo(elsewhere.Sub(folder), [.. bundles.Select(bundle => ("_StreamingAssets/" + bundle, ""))]),
        };
        const string Index = "_kxframework_resourceabindex.bundle";
        var standIn = Def("ab#four#1", "four", "vasko" + Index);
        standIn.DeployRoot!.Sub("Interface/_modname.txt").WriteAllText("ab#four#1");

        ModPathHelper.SetExternalMods(
        [
            Def("AB#One#1", "one"),
            null,
            Def("wrong", "two"),
            Def("ab#three#1", "three", "ab#other#1" + Index),
            standIn,
            Def("ab#five#1", "five", "vasko" + Index),
            Def("ab#six#1", "six", "a" + Index, "b" + Index),
            new() { ModName = "ab#seven#1", DeployRoot = Folder.Sub("ab#seven#1") },
            new() { ModName = "ab#eight#1" },
        ]);

        Assert.Equal(["ab#one#1", "ab#four#1"], ModPathHelper.ExternalModNamesRuntime);
        Assert.Equal(7, ModPathHelper.ErrorExternalModDefs.Count);
        Assert.Contains("应该是[ab#other#1]", ModPathHelper.ErrorExternalModDefs[2].Error);
        Assert.Contains("找不到 _modname.txt", ModPathHelper.ErrorExternalModDefs[3].Error);
        Assert.Contains("包含了多个索引AB包", ModPathHelper.ErrorExternalModDefs[4].Error);
        Assert.Contains("和缺省MODDst冲突", ModPathHelper.ErrorExternalModDefs[5].Error);
        Assert.True(ModPathHelper.IsExternalMod("AB#one#1"));
    }
}

public class ModNameTests
{
    [Theory]
    [InlineData("ab#c#1", true)]
    [InlineData("a@#c#1", true)]
    [InlineData("-.#x#0", true)]
    [InlineData("Qinglan#c_d#1.2.", true)]
    [InlineData("a#c#1", false)]
    [InlineData("@b#c#1", false)]
    [InlineData("ab#c@d#1", false)]
    [InlineData("ab#c#1a", false)]
    [InlineData("ab#c#1#2", false)]
    [InlineData("ab#c#1\n", false)]
    [InlineData("../x#c#1", false)]
    [InlineData("", false)]
    public void A_name_has_three_parts(string name, bool valid) => Assert.Equal(valid, ModPathHelper.IsValidModName(name));

    [Fact]
    public void Capitals_can_be_forbidden()
    {
        ModPathHelper.ForceModNameLowerCaseOnly = true;
        try
        {
            Assert.False(ModPathHelper.IsValidModName("Ab#cd#1"));
            Assert.True(ModPathHelper.IsValidModName("ab#cd#1"));
        }
        finally
        {
            ModPathHelper.ForceModNameLowerCaseOnly = false;
        }
    }

    [Theory]
    [InlineData("Assets/ZelUser.Mod/ab#c#1/ABS/x.json", KXAssetType.ModAB, "ab#c#1", true)]
    [InlineData("Assets/ZelUser.Mod/ab#c#1/ABS/x.png", KXAssetType.ModAB, "ab#c#1", false)]
    [InlineData("Assets/ZelUser.Mod/ab#c#1/RES/x.png", KXAssetType.ModRES, "ab#c#1", true)]
    [InlineData("Assets/ZelUser.Mod/ab#c#1/Interface/Name.txt", KXAssetType.ModOther, "ab#c#1", true)]
    [InlineData("Assets/ZelUser.Mod/ab#c#1", KXAssetType.ModOther, "ab#c#1", true)]
    [InlineData("Assets/ZelUser.Mod/notamod/ABS/x.png", KXAssetType.ModAB, "", false)]
    [InlineData("Assets/ZelUser.Mod//ABS/x.png", KXAssetType.None, "", false)]
    [InlineData("Assets/ZelUser.Mod/", KXAssetType.None, "", false)]
    [InlineData("Assets/ZelUser.RES/x.png", KXAssetType.InnerRES, "", true)]
    [InlineData("Assets/UI/a.JSON", KXAssetType.InnerAB, "", true)]
    [InlineData("Data/a.json", KXAssetType.None, "", false)]
    public void A_key_tells_whose_asset_it_is(string key, KXAssetType type, string mod, bool asBytes)
    {
        Assert.Equal(type, ModPathHelper.GetAssetType(key));
        Assert.Equal(mod, ModPathHelper.GetModNameFromAssetKey(key));
        Assert.Equal(asBytes, ModPathHelper.CanBeLoadedAsBytes(key));
    }
}

namespace QinglanValley.Tests.Mods;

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

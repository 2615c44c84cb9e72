namespace K7.BattleSystem;

/// <summary>Checks in a running game that the battle assets are there.</summary>
public static class BattleAssetLoaderFixture
{
    /// <summary>Doesn't wait for the end, which is in the log.</summary>
    public static void Test() => Task.Run(async () =>
    {
        await DoAddressable();
        await TestAsync();
    }).CatchAndLogFatal("未捕获异常", DefaultLogger.Uncatched);

    /// <summary>Whether the bound source has them.</summary>
    public static async Task DoAddressable()
    {
        var files = await The<IBattleAssetSource>.One.LoadAssetsInFolderAsync(BattleAssetUtility.AssetPath);
        Mini.ThrowIfFalse(files.Count > 0, "{0}里面没有数据。", BattleAssetUtility.AssetPath);
        DefaultLogger.PlugIn.Success("Addressable@BattleAsset测试通过");
    }

    public static async Task TestAsync()
    {
        await BattleAssetLoader.InitASync();
        var count = BattleAssetLoader.GetAll<SkillAsset>().Count();
        DefaultLogger.PlugIn.Info("SkillAssets总共[{0}个]", count);
        Mini.ThrowIfFalse(count > 0, "SkillAssets总共[0个]");
        DefaultLogger.PlugIn.Success("BattleAsset测试通过");
    }
}

using Corvane.ResourceManager;
using Corvane.ResourceManager.Impl;
using KXFrameWork.ConfigTable;
using KXProtoBuf;

namespace K7;

/// <summary>Everything that has to be there before the first scene: the framework, the tables, the content of battles.</summary>
public static class BeforeSceneLoad
{
    private static bool _Inited;

    /// <param name="progress">Gets what is being done, and how far all of it is, 0 to 1.</param>
    public static async Task ColdBindAsyncWithoutBootBind(Action<string, float>? progress)
    {
        if (_Inited)
            return;
        _Inited = true;
        await Tell("正在初始化KXF", 0.1f);
        KXBootAppEx.ComplexBind("K7.BeforeSceneLoad");
        MWPBConfig.DisableAutoCompile = false;
        if (KXRuntimeOptions.Has("EnableModInstall"))
            ModFacadeInner.TryInstallMods();
        ModPathHelper.PrepareStreamedMods();
        ManualPatches.TakeUploaded();
        ResourceLoader.WarmUp("K7.BeforeSceneLoad");

        // Other threads read all of this while the frames go on.
        ConfigTable.DisposeAndCreateNew();
        ConfigTable.StartInitAsync(null);
        var battleAssets = Task.Run(static () => BattleAssetLoader.InitASync(true));

        await Tell("正在初始化配置表", 0.2f);
        var start = SharedG.TS;
        while (!ConfigTable.IsInited())
            await Tell("正在加载配置表", 0.3f + 0.4f * Math.Min(1, SharedG.SinceSF(start) / 1.5f));
        if (ConfigTable.Status != LoadStatus.OK)
            throw new InvalidDataException($"配置表加载失败[{ConfigTable.Status}]");
        ModTables.Refresh();
        CTSelfTester.Do();

        await Tell("正在加载战斗资源", 0.8f);
        await battleAssets;
        // Method patches join here.
        await Tell("完成加载，进入游戏", 1);

        async ValueTask Tell(string what, float how)
        {
            BootProgressHelper.Record(what);
            progress?.Invoke(what, how);
            await Frame.Next();
        }
    }
}

namespace KXFrameWork.Common;

/// <summary>Loads the names that calls go by, as far as they came with the program.</summary>
[KXInitOnBoot(1025), KXExcludeFromScan]
public static class BasaltStringResourceBooter
{
    public static bool Enable_Do() => !KXRuntimeOptions.Has("No_BasaltString")
        && (!KXEngineEnv.IsEditor || KXRuntimeOptions.Has("BasaltString_LoadFromResource_InEditor"))
        && Solo<IRpcStringService>.Exists;

    public static void Do()
    {
        if (World.Current.Assets.BuiltIn.Get<TextAsset>(KXEngineEnv.BasaltStringsPBKey) is not { } names)
            return;
        DefaultLogger.Booter.Info("从资源目录加载BasaltString文件成功。");
        Solo<IRpcStringService>.One!.LoadPB(names.Bytes);
    }
}

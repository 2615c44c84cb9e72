using Corvane.ResourceManager;

namespace K7;

// What an update changes in single methods.
public static partial class BeforeSceneLoad
{
    private const string PatchFolder = "Assets/BuildSource/Patches/";

    /// <summary>Applies the patches in their order. One that fails ends the boot: the next one may build on it.</summary>
    public static void LoadFixPatches()
    {
        const string Begin = "加载脚本补丁";
        EngineConsole.Info(Begin);
        foreach (var patch in ResourceLoader.LoadAllAssetEx<TextAsset>(PatchFolder, topOnly: true, ".bytes"))
        {
            EngineConsole.Info(Begin + " " + patch.Name);
            var done = $"{patch.Name} {patch.Bytes.Length}";
            if (KXRuntimeOptions.Has("MethodPatch_Fake"))
            {
                Mini.Info(done);
                continue;
            }
            if (Solo<IMethodPatcher>.One is not { } patcher)
            {
                Mini.Warn("没有IMethodPatcher，跳过补丁 {0}", done);
                continue;
            }
            EngineConsole.Info("loading " + patch.Name);
            var start = SharedG.TS;
            using (var content = new MemoryStream(patch.Bytes, writable: false))
                patcher.Load(content, checkNew: true);
            done = FormattableString.Invariant($"{done} {SharedG.SinceSF(start):F3}秒");
            EngineConsole.Info(done);
            Mini.Info(done);
        }
    }
}

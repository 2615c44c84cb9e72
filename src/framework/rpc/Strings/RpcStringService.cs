using KXProtoBuf;

namespace KXFrameWork.Rpc;

/// <summary>
/// Lets calls name methods and types by numbers. Lookups use the texts that are there and wait for nobody, with one
/// exception: a number from a newer server, which no text can stand for. A program that hasn't bound the service writes all
/// names as texts.
/// </summary>
[KXInitOnBoot(1026), KXExcludeFromScan]
public sealed partial class RpcStringService : KXSingleton<RpcStringService>, IRpcStringService
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcStr");

    private static volatile NumberedTexts? texts;

    public int MaxId => texts?.MaxId ?? -1;

    public void Load(string yaml) => Setup(yaml);
    public void LoadPB(byte[] pb) => Setup(pb);

    public static void Setup(string dictYaml) => Setup(YamlTool.FromYaml<Dictionary<int, string>>(dictYaml) ?? []);
    public static void Setup(byte[] pb) => Setup(DirectProtoBufTools.Deserialize<Dictionary<int, string>>(pb) ?? []);
    public static void Setup(Stream pb) => Setup(DirectProtoBufTools.Deserialize<Dictionary<int, string>>(pb) ?? []);

    public static void Setup(Dictionary<int, string> dict)
    {
        texts = new(dict, logger);
        if (RpcStringServiceConfig.DumpWhenSetup)
            logger.Info("BasaltString字典收录：[{0}], 存储到[{1}]", dict.Count,
                KXJsonFacade.SaveToYamlOrJson(dict, PlatformAware.InTemp("_BasaltStrings")).File);
        else
            logger.Info("BasaltString字典收录：[{0}]", dict.Count);
    }

    /// <summary>False for an unknown text, and while there are no texts yet; this asks for them.</summary>
    public static bool TryGetIndex(string name, out int index)
    {
        index = name.StartsWithG("this.") ? -1 : Texts()?.Find(name) ?? -1;
        return index >= 0;
    }

    /// <inheritdoc cref="TryGetIndex(string, out int)"/>
    public static bool TryGetIndex(Type type, out int index) => (index = Texts()?.Find(type) ?? -1) >= 0;

    /// <summary>Downloads the texts if the number is higher than those that are known.</summary>
    public static string GetNameOrThrow(int index)
    {
        if (texts is not { } known || known.MaxId < index)
            DownloadForLookup(index);
        return texts?[index] ?? throw new Exception("找不到字符串#{0}".f(index));
    }

    private static NumberedTexts? Texts()
    {
        if (texts is null && Solo<IRpcStringService>.One is { } service && TakeTurn(ref nextForTexts, PauseForTextsMS))
            service.Download("被动初始化", -1, false);
        return texts;
    }
}

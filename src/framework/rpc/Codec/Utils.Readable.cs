namespace KXFrameWork.Rpc.Impl;

// Calls as texts, for those who look at what a program sends.
public static partial class Utils
{
    public static void Dump(CallInfoReadableConfig cirConfig, CallInfoReadable callInfoReadable)
    {
        if (!cirConfig.NeedString && cirConfig.SW is null)
            return;
        using var list = OneObjArray.Spawn(callInfoReadable);
        if (cirConfig.NeedString)
            cirConfig.Yaml = YamlTool.ToYaml(cirConfig.YamlInArray ? list.Data : callInfoReadable);
        if (cirConfig.SW is { } writer)
            YamlTool.SerYamlToTextWriter<object>(cirConfig.InArray ? list.Data : callInfoReadable, writer);
    }

    private static void WriteReadable(in CallInfoComplexS ci, CallInfoReadableConfig config)
    {
        if (config.NeedCallInfoReadable)
        {
            config.Cir = ci.Fill(new());
            Dump(config, config.Cir);
            return;
        }
        using var pooled = QuickPool<CallInfoReadable>.I.AllocEx();
        Dump(config, ci.Fill(pooled.Value));
    }
}

using KXProtoBuf;

namespace K7.GameMap;

/// <summary>Scripts are assets, so mods and patches replace them like pictures. Those that a developer sent to this game come before them.</summary>
public static class ScriptFiles
{
    private const string Folder = "Assets/BuildSource/lua/";
    private const string Extension = ".lua";

    private static Dictionary<string, byte[]> sentScripts = [];
    private static DateTime sentAt;

    private static string Key(string name) => Folder + name.Replace(Extension, "") + Extension;

    /// <summary>Read anew each time; null, with a line in the log, when there is no such script.</summary>
    public static string? Read(string? name)
    {
        if (Sent(name ?? "") is { } sent)
            return sent;
        if (World.Current.Assets.Get<TextAsset>(Key(name ?? "")) is { } script)
            return script.Text;
        EngineConsole.Error("Lua文件不存在：" + Key(name ?? ""));
        return null;
    }

    private static string? Sent(string name)
    {
        var pack = KXEngineEnv.InManualHotPatchFolder(KXEngineEnv.CELuaABName);
        if (!HotPatchTestConfig.ManualHotPatchEnabled || !File.Exists(pack))
            return null;
        if (File.GetLastWriteTimeUtc(pack) is var written && written != sentAt)
        {
            sentAt = written;
            sentScripts = DirectProtoBufTools.Deserialize<Dictionary<string, byte[]>>(KXPackToolEx.DeEasyDes_DeDeflateZip(File.ReadAllBytes(pack))) ?? [];
        }
        if (!sentScripts.TryGetValue($"/lua/{name.Replace(Extension, "")}{Extension}", out var script))
            return null;
        using var reader = new StreamReader(new MemoryStream(script));
        return reader.ReadToEnd();
    }
}

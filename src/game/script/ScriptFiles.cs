using KXProtoBuf;

namespace K7.GameMap;

/// <summary>Scripts are assets, so mods and patches replace them like pictures. Those that a developer sent to this game come before them.</summary>
public static class ScriptFiles
{
    private const string Folder = "Assets/BuildSource/lua/";
    private const string Extension = ".lua";
    private const string OfMods = "Assets/ZelUser.Mod/";

    private static Dictionary<string, byte[]> sentScripts = [];
    private static DateTime sentAt;

    /// <summary>What errors of a script begin with: its name, or its place in the mod that has replaced it.</summary>
    public static string NameOf(string script)
    {
        var file = FileOf(script);
        var key = World.Current.Assets.Get<TextAsset>(Folder + file)?.Key ?? "";
        return key.StartsWith(OfMods, StringComparison.Ordinal) ? key[OfMods.Length..] : file;
    }

    /// <summary>Read anew each time; null, with a line in the log, when there is no such script.</summary>
    public static string? Read(string? name)
    {
        var file = FileOf(name ?? "");
        if (Sent(file) is { } sent)
            return sent;
        if (World.Current.Assets.Get<TextAsset>(Folder + file) is { } script)
            return script.Text;
        EngineConsole.Error("Lua文件不存在：" + Folder + file);
        return null;
    }

    /// <summary>Scripts are asked for with their extension, or without.</summary>
    private static string FileOf(string script) => script.Replace(Extension, "") + Extension;

    private static string? Sent(string file)
    {
        var pack = KXEngineEnv.InManualHotPatchFolder(KXEngineEnv.CELuaABName);
        if (!HotPatchTestConfig.ManualHotPatchEnabled || !File.Exists(pack))
            return null;
        if (File.GetLastWriteTimeUtc(pack) is var written && written != sentAt)
        {
            sentAt = written;
            sentScripts = DirectProtoBufTools.Deserialize<Dictionary<string, byte[]>>(KXPackToolEx.DeEasyDes_DeDeflateZip(File.ReadAllBytes(pack))) ?? [];
        }
        if (!sentScripts.TryGetValue("/lua/" + file, out var script))
            return null;
        using var reader = new StreamReader(new MemoryStream(script));
        return reader.ReadToEnd();
    }
}

namespace K7.GameMap;

/// <summary>Scripts are assets, so mods and patches replace them like pictures.</summary>
internal static class ScriptFiles
{
    private const string Folder = "Assets/BuildSource/lua/";
    private const string Extension = ".lua";

    public static string Key(string name) => Folder + name.Replace(Extension, "") + Extension;

    /// <summary>Read anew each time; null, with a line in the log, when there is no such script.</summary>
    public static string? Read(string? name)
    {
        if (World.Current.Assets.Get<TextAsset>(Key(name ?? "")) is { } script)
            return script.Text;
        EngineConsole.Error("Lua文件不存在：" + Key(name ?? ""));
        return null;
    }
}

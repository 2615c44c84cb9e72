namespace Engine;

/// <summary>
/// Fonts of the machine, for rare characters that players type and no font of the game has. They are read in the
/// background when the first such character appears.
/// </summary>
internal static class SystemFonts
{
    private const int Most = 2;

    /// <summary>Fonts with many Chinese characters, the better ones first.</summary>
    private static readonly string[] names =
    [
        "msyh.ttc", "PingFang.ttc", "Hiragino Sans GB.ttc", "NotoSansCJK-Regular.ttc", "NotoSansSC-Regular.otf", "SourceHanSansSC-Regular.otf",
        "wqy-microhei.ttc", "wqy-zenhei.ttc", "simsun.ttc", "simsunb.ttf", "STHeiti Medium.ttc", "DroidSansFallbackFull.ttf", "DroidSansFallback.ttf",
        "Arial Unicode.ttf",
    ];
    private static Task<Font[]>? search;

    public static bool AreLoaded => search is { IsCompleted: true };

    /// <summary>None until they have been read.</summary>
    public static Font[] All
    {
        get
        {
            var running = search ??= Task.Run(Find);
            return running.IsCompleted ? running.Result : [];
        }
    }

    private static Font[] Find()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/System/Library/Fonts", "/Library/Fonts", "/usr/share/fonts",
            "/usr/local/share/fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts"),
        ];
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        var files = folders.Where(Directory.Exists).Distinct().SelectMany(folder => Directory.EnumerateFiles(folder, "*", everywhere))
            .ToLookup(static file => Path.GetFileName(file), StringComparer.OrdinalIgnoreCase);
        var found = new List<Font>();
        foreach (var file in names.SelectMany(name => files[name].Take(1)))
        {
            try
            {
                found.Add(new(UnmanagedMemory.Read(file)) { Name = Path.GetFileName(file) });
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                EngineConsole.Warn($"The font {file} can't be used: {e.Message}");
            }
            if (found.Count == Most)
                break;
        }
        return [.. found];
    }
}

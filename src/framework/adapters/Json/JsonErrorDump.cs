using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Keeps texts that weren't the JSON they should have been, for developers, in the folder ErrJson of the temporary files.
/// They can hold what is nobody else's business, so only their owner can read them, and few are kept.
/// </summary>
internal static class JsonErrorDump
{
    private const int Kept = 20;

    public static void Save(string json, Type type) => Mini.EatException(() =>
    {
        var folder = PlatformAware.InTemp("ErrJson");
        var name = Path.GetFileNameWithoutExtension(Path.GetRandomFileName());
        var file = folder.Sub(name + ".json");
        Write(file, json);
        Write(TypeFile(file), type.FullName);
        Mini.Error("解析Json异常，原始json已经存储到 {0}", name);

        foreach (var old in Directory.GetFiles(folder, "*.json").OrderByDescending(File.GetLastWriteTimeUtc).Skip(Kept))
        {
            File.Delete(old);
            File.Delete(TypeFile(old));
        }
    });

    private static string TypeFile(string file) => Path.ChangeExtension(file, ".txt");

    private static void Write(string file, string? text)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var writer = new StreamWriter(file.CreateDirForFile(), options);
        writer.Write(text);
    }
}

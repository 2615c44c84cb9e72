namespace MLib.Files;

/// <summary>Writers make the folder of their file first.</summary>
public static class FileWriteExts
{
    public static string CreateDirForFile(this string file)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder)
            Directory.CreateDirectory(folder);
        return file;
    }

    public static string WriteAllBytes(this string file, byte[] data)
    {
        File.WriteAllBytes(file.CreateDirForFile(), data);
        return file;
    }
}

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

    /// <summary>Writes beside the file and puts the result in its place at the end: a failure leaves the old one.</summary>
    /// <param name="write">May close the stream.</param>
    public static void ReplaceBy(this string file, Action<Stream> write)
    {
        var draft = $"{file.CreateDirForFile()}.{Path.GetRandomFileName()}.part";
        try
        {
            using (var stream = File.Create(draft))
                write(stream);
            File.Move(draft, file, overwrite: true);
        }
        catch
        {
            Mini.EatException(() => File.Delete(draft));
            throw;
        }
    }
}

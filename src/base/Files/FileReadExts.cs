using System.Text;

namespace MLib.Files;

public static class FileReadExts
{
    public static string ReadAllText(this string file) => File.ReadAllText(file);

    /// <summary>Null when there is no such file or it can't be read, which the logger is told.</summary>
    public static string? SafeReadAllText(this string? file, IKXLogger? logger = null, bool noWarn = true)
    {
        if (!file.ExistsAsFile())
        {
            if (!noWarn)
                logger?.Warn("文件不存在，无法读取 [{0}]", file);
            return null;
        }
        try
        {
            return file.ReadAllText();
        }
        catch (Exception e)
        {
            logger?.Fatal(e, "读文件异常 [{0}]", file);
            return null;
        }
    }

    public static StreamWriter CreateStreamWriter(this string path) => new(path.CreateDirForFile(), append: false);
}

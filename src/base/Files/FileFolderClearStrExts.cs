using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

public static class FileFolderClearStrExts
{
    /// <summary>Deletes a file; one that is missing, folder and all, is no error.</summary>
    [return: NotNullIfNotNull(nameof(path))]
    public static string? Delete(this string? path)
    {
        try
        {
            if (path is not null)
                File.Delete(path);
        }
        catch (DirectoryNotFoundException) { }
        return path;
    }
}

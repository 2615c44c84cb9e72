/*
 * Asks whether a path names a file; null and folders give false.
 */
using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

public static class FileInfoExts
{
    public static bool ExistsAsFile([NotNullWhen(true)] this string? path) => File.Exists(path);
}

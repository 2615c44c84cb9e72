using MLib.Files;

namespace QinglanValley;

/// <summary>
/// Files that are unpacked once for each version of what they come from. A version's folder has all of them or isn't there,
/// whoever ends in the middle or unpacks the same at the same time.
/// </summary>
/// <param name="root">Holds nothing else.</param>
internal sealed class UnpackedVersions(string root)
{
    /// <summary>The folder of a version.</summary>
    /// <param name="version">Can be the name of a folder.</param>
    /// <param name="unpack">Writes the files into a folder that it gets.</param>
    public string Folder(string version, Action<string> unpack)
    {
        var folder = root.Sub(version);
        if (Directory.Exists(folder))
            return folder;
        DeleteOld();
        var unfinished = Directory.CreateDirectory(root.Sub($"{version}.{Guid.NewGuid():N}")).FullName;
        try
        {
            unpack(unfinished);
            Directory.Move(unfinished, folder);
        }
        catch
        {
            unfinished.SafeDelFolder();
            // Somebody else may have been faster.
            if (!Directory.Exists(folder))
                throw;
        }
        return folder;
    }

    /// <summary>Another copy of the game may still work on, or with, what is from today.</summary>
    private void DeleteOld()
    {
        if (!Directory.Exists(root))
            return;
        foreach (var old in new DirectoryInfo(root).EnumerateDirectories().Where(static old => old.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1)))
            old.FullName.SafeDelFolder();
    }
}

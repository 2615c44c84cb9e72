using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The options of this device, as a document changes them.</summary>
/// <param name="kept">Files that stay as they are, whatever it says.</param>
internal sealed class OptionFiles(IReadOnlyCollection<string> kept)
{
    /// <summary>Without it the device would be another one for everybody.</summary>
    private const string DeviceId = "DeviceId.txt";

    private static readonly string[] identity = [DeviceId, "RemoteConfigUrl.txt", "Version.txt"];
    private static readonly string folder = KXRuntimeOptions.Folder!;

    /// <summary>However it is written: on some systems that is the same file.</summary>
    public static bool IsDeviceId(string name) => name.Equals(DeviceId, StringComparison.OrdinalIgnoreCase);

    /// <summary>Somebody took it out of use.</summary>
    public static bool IsIgnored(string? name) => name is ['-', ..];

    /// <summary>Deletes all options, and writes at most the names of device and addresses.</summary>
    public void Reset(IReadOnlyDictionary<string, string?>? written)
    {
        ClearFolder();
        foreach (var name in identity)
        {
            if (written?.TryGetValue(name, out var text) == true)
                Write(name, text ?? "");
        }
    }

    /// <summary>Everything, folders too.</summary>
    public void ClearFolder()
    {
        foreach (var one in folder.ExistsAsFolder() ? new DirectoryInfo(folder).GetFileSystemInfos() : [])
        {
            if (Stays(one.Name))
                continue;
            if (one is DirectoryInfo { LinkTarget: null } inner)
                inner.Delete(recursive: true);
            else
                one.Delete();
        }
    }

    public void Clear()
    {
        foreach (var file in folder.GetTopFiles().Where(file => !IsIgnored(file.Name) && !Stays(file.Name)))
            file.Delete();
    }

    public void Set(IEnumerable<string>? names)
    {
        foreach (var name in names ?? [])
        {
            if (!IsIgnored(name) && !IsDeviceId(name))
                Write(name, "");
        }
    }

    public void UnSet(IEnumerable<string>? names)
    {
        foreach (var name in names ?? [])
        {
            if (!IsIgnored(name) && !Stays(name) && ConfinedPath.In(folder, name) is not null)
                KXRuntimeOptions.UnSet(name);
        }
    }

    public void Write(string name, string text)
    {
        if (!Keeps(name) && ConfinedPath.In(folder, name) is { } file)
            file.WriteAllText(text);
    }

    private bool Keeps(string name) => kept.Contains(name);
    private bool Stays(string name) => IsDeviceId(name) || ConfinedPath.IsOwnSetting(name) || Keeps(name);
}

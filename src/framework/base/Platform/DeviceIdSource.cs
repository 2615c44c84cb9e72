using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Names this device. The id selects the device's remote configuration, so a device that tells nothing about itself gets
/// a random id of its own, kept beside the runtime options.
/// </summary>
internal static class DeviceIdSource
{
    private const string OptionFile = "DeviceId.txt";
    private static readonly Lazy<string> made = new(MakeAndKeep);

    public static string Get()
    {
        if (Kept() is { } chosen)
            return chosen;
        if (MLibMin.MLibSupport.DeviceIdLong is { } told and not IMLibSupport.DeviceIdLongDefault)
            return told.MD5ShortG();
        return PlatformImpl.RunInMSConsole && NetFacts.GetDeviceIdByMac() is var mac and not "NA" ? mac : made.Value;
    }

    private static string? Kept() =>
        KXRuntimeOptions.Folder is null ? null : KXRuntimeOptions.ReadOrDefault(OptionFile, null);

    private static string MakeAndKeep()
    {
        var id = Guid.NewGuid().ToString("N");
        if (KXRuntimeOptions.Folder is null)
            return id;
        var file = KXRuntimeOptions.FilePath(OptionFile);
        try
        {
            // A second process may be doing the same: the first name in place holds for both.
            var draft = $"{file}.{id}".CreateDirForFile();
            File.WriteAllText(draft, id);
            File.Move(draft, file, overwrite: false);
            return id;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return Kept() ?? id;
        }
    }
}

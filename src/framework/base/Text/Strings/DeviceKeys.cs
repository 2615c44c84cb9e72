using System.Security.Cryptography;

namespace MLib;

/// <summary>Key pairs that stay on this device, each in a file that only its user may read.</summary>
internal static class DeviceKeys
{
    private const int Bits = 2048;

    public static RSA Open(string name)
    {
        var folder = Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            "KXFrameWork", "Keys");
        var file = Path.Combine(folder, name.MD5ShortGSmall() + ".pem");
        if (!File.Exists(file))
        {
            Directory.CreateDirectory(folder);
            Make(file);
        }
        var pair = RSA.Create();
        pair.ImportFromPem(File.ReadAllText(file));
        return pair;
    }

    private static void Make(string file)
    {
        using var pair = RSA.Create(Bits);
        var draft = $"{file}.{Guid.NewGuid():N}";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var writer = new StreamWriter(draft, options))
            writer.Write(pair.ExportPkcs8PrivateKeyPem());
        try
        {
            File.Move(draft, file);
        }
        catch (IOException) when (File.Exists(file))
        {
            // Another program was faster, and its key counts.
            File.Delete(draft);
        }
    }
}

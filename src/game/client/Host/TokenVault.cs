using System.Security.Cryptography;
using System.Text;

namespace K7.ServerAPI;

/// <summary>Keeps tokens from being read in the preferences: their key lies in a file that only this user can open.</summary>
internal sealed class TokenVault(string keyFile)
{
    private const string Mark = "sealed:";

    private readonly Lazy<byte[]> key = new(() => ReadOrMake(keyFile));

    public string? Seal(string? token)
    {
        if (string.IsNullOrEmpty(token))
            return token;
        var text = Encoding.UTF8.GetBytes(token);
        var box = new byte[12 + 16 + text.Length];
        RandomNumberGenerator.Fill(box.AsSpan(0, 12));
        using var aes = new AesGcm(key.Value, 16);
        aes.Encrypt(box.AsSpan(0, 12), text, box.AsSpan(28), box.AsSpan(12, 16));
        return Mark + Convert.ToBase64String(box);
    }

    /// <summary>Earlier versions kept tokens as they were. Null when the key has changed: the player logs in again.</summary>
    public string? Open(string? kept)
    {
        if (kept?.StartsWith(Mark, StringComparison.Ordinal) != true)
            return kept;
        try
        {
            var box = Convert.FromBase64String(kept[Mark.Length..]);
            var text = new byte[box.Length - 28];
            using var aes = new AesGcm(key.Value, 16);
            aes.Decrypt(box.AsSpan(0, 12), box.AsSpan(28), box.AsSpan(12, 16), text);
            return Encoding.UTF8.GetString(text);
        }
        catch (Exception e) when (e is FormatException or CryptographicException or OverflowException or ArgumentException)
        {
            return null;
        }
    }

    private static byte[] ReadOrMake(string file)
    {
        if (File.Exists(file) && File.ReadAllBytes(file) is { Length: 32 } kept)
            return kept;
        var made = RandomNumberGenerator.GetBytes(32);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var stream = new FileStream(file, options);
        stream.Write(made);
        return made;
    }
}

using MLib.Files;

namespace MLib;

public sealed partial class TDES
{
    private const string FileUse = "TDES";

    /// <summary>The whole file as one message.</summary>
    public void EncryptRAW(string srcFilePath, string dstFilePath)
    {
        var transform = Provider(FileUse).CreateEncryptor();
        using var source = File.OpenRead(srcFilePath);
        dstFilePath.ReplaceBy(destination => Transform(source, transform, destination));
    }

    /// <inheritdoc cref="EncryptRAW"/>
    public void DecryptRAW(string srcFilePath, string dstFilePath)
    {
        var transform = Provider(FileUse).CreateDecryptor();
        using var source = File.OpenRead(srcFilePath);
        dstFilePath.ReplaceBy(destination => Transform(source, transform, destination));
    }

    /// <summary>Closes the output.</summary>
    public void DecryptRAW(Stream input, Stream output)
    {
        using (output)
            Transform(input, Provider(FileUse).CreateDecryptor(), output);
    }
}

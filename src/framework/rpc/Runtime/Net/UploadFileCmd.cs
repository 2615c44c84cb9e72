using MLib.Files;

namespace KXFrameWork.Net;

/// <summary>A file on its way up, as one part of a form.</summary>
public class UploadFileCmd
{
    /// <summary>The name of the form's field.</summary>
    public string? Field;
    public string? File;
    public byte[]? Data;

    public UploadFileCmd() { }
    public UploadFileCmd(string field, string file, byte[] data) => (Field, File, Data) = (field, file, data);
    public UploadFileCmd(string field, string filePath) : this(field, filePath.ShortName(), filePath.ReadAllBytes()) { }
}

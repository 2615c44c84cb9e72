using MLib.Files;

namespace KXFrameWork.Net;

/// <summary>A request on its way to a web service: the address, one object as the body, and what the headers add.</summary>
public sealed class RestRequest(Uri address)
{
    public Uri Address { get; } = address;
    public object? Body { get; set; }
    public Dictionary<string, string> Headers { get; } = [];

    public RestRequest AddBearerToken(string token)
    {
        Headers["Authorization"] = "Bearer " + token;
        return this;
    }
}

/// <summary>Marks a request by the type of its answer.</summary>
public interface IReturn<TReply>;

/// <summary>Marks a request whose answer has no body.</summary>
public interface IReturnVoid;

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

/// <summary>What a file service says of an upload.</summary>
public class UploadFilesResult
{
    /// <summary>The stored file of each name.</summary>
    public Dictionary<string, string>? NameFiles { get; set; }
    public bool Success { get; set; }
    public string? Folder { get; set; }
    public string? Msg { get; set; }

    public List<string> Files => [.. NameFiles?.Values ?? Enumerable.Empty<string>()];
}

namespace KXFrameWork.Net;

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

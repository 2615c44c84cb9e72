namespace KXFrameWork.Net;

/// <summary>What a link tells the server about its use. To be set before connecting.</summary>
public interface IHasUsageInfo
{
    /// <summary>"address-port" of the server; the link sets it.</summary>
    string? RemoteURI { get; set; }
    string? UserName { get; set; }
    string? UsageDesc { get; set; }

    /// <summary>Who gets the summary of the run.</summary>
    string? KCPSumUploadHost { get; set; }

    Dictionary<string, string> KVDict { get; }
}

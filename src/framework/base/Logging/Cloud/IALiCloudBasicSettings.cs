namespace KXFrameWork.Interface.IOC;

/// <summary>The account at the cloud log service, which the program's deployment sets.</summary>
public interface IALiCloudBasicSettings
{
    /// <summary>The service's host for the region.</summary>
    string? EndPoint { get; }

    string? AccesskeyId { get; }
    string? AccessKey { get; }
    string Project { get; }
    string LogStore { get; }
}

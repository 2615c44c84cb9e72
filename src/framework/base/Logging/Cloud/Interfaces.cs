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

/// <summary>Whose lines the cloud log gets; asked for each line.</summary>
public interface IALiCloudLogSourceAgent
{
    string? OS { get; }
    string? UserName { get; }
    string? ApplicationName { get; }
}

public interface ICloudLogClient
{
    /// <summary>Ends well only when the service has stored the batch.</summary>
    Task PutLogs(PutLogsRequest request);
}

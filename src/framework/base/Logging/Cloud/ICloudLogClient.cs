namespace KXFrameWork.Interface.IOC;

public interface ICloudLogClient
{
    /// <summary>Ends well only when the service has stored the batch.</summary>
    Task PutLogs(PutLogsRequest request);
}

namespace KXFrameWork.Net;

public interface IHasAppSendRecvRecord
{
    /// <summary>As long as there is room for.</summary>
    AppSendRecvRecord[] AppSendRecvRecords { get; }

    int AppSendRecvRecordLen { get; }
}

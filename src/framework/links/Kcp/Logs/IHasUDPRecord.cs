namespace KXFrameWork.Net;

/// <summary>Both logs have room for as many.</summary>
public interface IHasUDPRecord
{
    UDPRecvRecord[] UDPRecvRecords { get; }
    int UDPRecvRecordLen { get; }
    UDPSendRecord[] UDPSendRecords { get; }
    int UDPSendRecordLen { get; }
}

namespace KXFrameWork.Net;

/// <summary>A link of which reports can be made.</summary>
public interface IReportable :
    IHasKCPDevInfo, IHasBirthDay, IHasUsageInfo, IHasUDPRecord, IHasSegRecord, IHasSegRemoveRecord, IHasAppSendRecvRecord, IHasLazyInterval;

/*
 * Sends a link's summary for a signed-in caller, with the logs inside the message; guests use
 * UploadKCPSummayAsGuest, whose logs travel beside it.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
[PlatformRoute("/KCP/Upload", Verbs = "POST", SignedIn = true)]
public sealed class UploadKCPSummay : KCPSummary, IReturnVoid
{
    [ProtoMember(1)] public string? CSVContent { get; set; }
    [ProtoMember(2)] public string? ZipLogCSV { get; set; }
    [ProtoMember(3)] public byte[]? UDPRecvLog { get; set; }
}

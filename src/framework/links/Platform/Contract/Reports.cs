/*
 * Requests that send the platform what a link did. Both KCP uploads extend KCPSummary: the
 * signed-in one carries its logs as members, the guest one only their sizes, with the contents
 * beside it. UploadFilesAsGuest has no members at all and is answered by an UploadFilesResult.
 */
using System.Runtime.Serialization;
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>What a link did, and where.</summary>
[ProtoContract]
public class KCPSummary : KCPRunReport
{
    [ProtoMember(4)] public string? DeviceInfo { get; set; }
    [ProtoMember(5)] public string? Memo { get; set; }
}

/// <summary>
/// Needs a token, and takes the logs inside the message, as text and bytes.
/// </summary>
[ProtoContract]
[PlatformRoute("/KCP/Upload", Verbs = "POST", SignedIn = true)]
public sealed class UploadKCPSummay : KCPSummary, IReturnVoid
{
    [ProtoMember(1)] public string? CSVContent { get; set; }
    [ProtoMember(2)] public string? ZipLogCSV { get; set; }
    [ProtoMember(3)] public byte[]? UDPRecvLog { get; set; }
}

/// <summary>The logs themselves follow as files.</summary>
[ProtoContract]
[PlatformRoute("/KCP/UploadAsGuest", Verbs = "POST")]
public sealed class UploadKCPSummayAsGuest : KCPSummary, IReturnVoid
{
    /// <summary>
    /// Each size belongs to a log below. Nothing here derives it from the content, so the sender
    /// has to set both.
    /// </summary>
    [ProtoMember(1)] public int AppSendRecvLogSize { get; set; }
    [ProtoMember(2)] public int SegLogSize { get; set; }
    [ProtoMember(3)] public int SegDelLogSize { get; set; }
    [ProtoMember(4)] public int ZipLogSize { get; set; }
    [ProtoMember(5)] public int UDPRcvLogSize { get; set; }
    [ProtoMember(6)] public int UDPSndLogSize { get; set; }
    /// <summary>
    /// The contents have no field numbers and are marked to be ignored, which keeps them out of the
    /// message.
    /// </summary>
    [IgnoreDataMember] public byte[]? AppSendRecvLog { get; set; }
    [IgnoreDataMember] public byte[]? SegLog { get; set; }
    [IgnoreDataMember] public byte[]? SegDelLog { get; set; }
    [IgnoreDataMember] public string? ZipLogCSV { get; set; }
    [IgnoreDataMember] public byte[]? UDPRecvLog { get; set; }
    [IgnoreDataMember] public byte[]? UDPSendLog { get; set; }
}

/// <summary>The files travel beside it.</summary>
[ProtoContract]
[PlatformRoute("/Upload", Verbs = "POST")]
public sealed class UploadFilesAsGuest : IReturn<UploadFilesResult>;

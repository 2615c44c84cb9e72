using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>The files travel beside it.</summary>
[ProtoContract]
[PlatformRoute("/Upload", Verbs = "POST")]
public sealed class UploadFilesAsGuest : IReturn<UploadFilesResult>;

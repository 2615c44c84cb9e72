namespace KXFrameWork.Basalt.Support;

/// <summary>The files travel beside it.</summary>
[PlatformRoute("/Upload")]
public sealed class UploadFilesAsGuest : IReturn<UploadFilesResult>;

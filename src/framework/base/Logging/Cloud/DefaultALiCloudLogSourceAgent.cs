namespace KXFrameWork.Common;

public sealed class DefaultALiCloudLogSourceAgent : IALiCloudLogSourceAgent
{
    public static string? ApplicationNameOverrided { get; set; }

    public string? OS => Environment.OSVersion.Platform.ToString();
    public string? UserName => "";
    public string? ApplicationName => ApplicationNameOverrided ?? "";
}

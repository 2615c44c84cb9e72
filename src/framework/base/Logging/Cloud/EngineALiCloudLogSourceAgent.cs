namespace KXFrameWork.Common;

/// <summary>Asks the application; the build's own name stands for the system.</summary>
public sealed class EngineALiCloudLogSourceAgent : IALiCloudLogSourceAgent
{
    private static IKXApplication? Application => Solo<IKXApplication>.One;

    public string? OS => Application?.AppPubSN;
    public string? UserName => Application?.UserName;
    public string? ApplicationName => Application?.ProductName;
}

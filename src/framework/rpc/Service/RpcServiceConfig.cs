namespace KXFrameWork.Rpc;

public static class RpcServiceConfig
{
    /// <summary>Calls of those who haven't logged in are errors in the log. Otherwise they are mentioned.</summary>
    public static bool NeedAuthErrorOrDebug { get; set; } = KXRuntimeOptions.Has("Log_RpcServiceNeedAuthAsError", false);

    /// <summary>Results travel as the other serializer writes them, if the program has bound one.</summary>
    public static bool SerializeUseOrgPBLib { get; set; }

    /// <summary>Lets calls of any queue in.</summary>
    public static bool DisableQueueIdCheckInServer { get; set; }
}

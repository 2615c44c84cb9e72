namespace KXFrameWork.Common;

public static class PlatformMsgManagerHolder
{
    /// <summary>Set by whoever makes it.</summary>
    public static IPlatformMsgManager? Instance { get; set; }
}

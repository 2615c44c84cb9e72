namespace MLib;

public static class KXLoggerHolder
{
    /// <summary>The process's log manager, null until one is made.</summary>
    public static IKXLoggerManager? I { get; set; }
}

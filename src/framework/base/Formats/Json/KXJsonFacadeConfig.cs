namespace KXFrameWork.Common;

public static class KXJsonFacadeConfig
{
    /// <summary>Prefers <see cref="ISSJson"/> where one is bound.</summary>
    public static bool UseSSFirst { get; set; }
}

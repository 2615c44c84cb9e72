namespace KXFrameWork.Common;

public static class KXApplicationConfig
{
    /// <summary>Authoring tools make no folder for streaming assets.</summary>
    public static bool SkipAutoCreateDir { get; set; }
}

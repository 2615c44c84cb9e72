namespace KXFrameWork.Common;

public static class KXSmartJsonExtensionsConfig
{
    /// <summary>Leaves every type to the preferred engine.</summary>
    public static bool UseSSOnly { get; set; } = true;
}

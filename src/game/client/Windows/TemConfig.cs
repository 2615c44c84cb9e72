namespace QinglanValley;

/// <summary>The screen that all windows are drawn for.</summary>
public static class TemConfig
{
    public const int DesignWidth = 1920, DesignHeight = 1080;
}

namespace KXFrameWork.ConfigTable.Inner;

public static class ConfigTableBaicConfig
{
    /// <summary>Rows are loaded but not bound.</summary>
    public static bool SkipInitBindDevOnly { get; set; }
}

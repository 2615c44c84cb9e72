namespace KXFrameWork.ConfigTable;

public static class XMLBDLoaderConfig
{
    /// <summary>Only Debug lines tell which files are read.</summary>
    public static bool NoVerbose { get; set; } = KXRuntimeOptions.Has("ConfigTable_XMLBDLoaderNoVerbose", false);
}

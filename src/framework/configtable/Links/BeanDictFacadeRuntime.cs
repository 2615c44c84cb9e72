namespace KXFrameWork.ConfigTable;

/// <summary>For tools that are connected to the running game.</summary>
[KXService("ConfigTable")]
public static class BeanDictFacadeRuntime
{
    /// <inheritdoc cref="BeanDictFacadeTools.GenDataFromXML_RPCVersion"/>
    [KXRPC]
    public static string GenDataFromXML_RPCVersion(string srcFolder, string tempFolder, string abFolder, bool force) =>
        BeanDictFacadeTools.GenDataFromXML_RPCVersion(ConfigTable.Context, srcFolder, tempFolder, abFolder, force);
}

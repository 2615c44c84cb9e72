namespace K7.ServerAPI;

/// <summary>Plug-ins of the servers.</summary>
public static partial class ServerHelperApi_Ext_KXServerHelper
{
    [Flying] public static partial Task<Dictionary<string, string>> GetGameHostPlugInMd5(this ServerHelperApi api, params object[] members);
    [Flying] public static partial Task UpdateData(this ServerHelperApi api, string file, params object[] members);
    [Flying] public static partial Task UpdateGameHostPlugIn(this ServerHelperApi api, string file, params object[] members);
}

/*
 * Copies the boot arguments into the static settings of the tables, and has the two remote facades
 * scanned if the service is wanted.
 */
using KXFrameWork.ConfigTable.Inner;

namespace KXFrameWork.ConfigTable;

/// <summary>Sets the tables up as the program was started.</summary>
[KXInitOnBoot(1054)]
public static class ConfigTableConfigure
{
    [KXAutoInvokeMethod]
    public static void Do()
    {
        var args = PSolo<ICTArgs>.One ?? The<ICTArgs>.One;
        // Without a ScanService nothing is registered, and no error is raised.
        if (args.EnableBeanDictRPCService)
        {
            ConfigTableHost.ScanService?.Invoke(typeof(BeanDictFacadeRuntimeV1));
            ConfigTableHost.ScanService?.Invoke(typeof(BeanDictFacadeRuntime));
        }
        // Only switched on here: a false argument leaves an earlier true as it is.
        if (args.ConfigTableV2Mode)
            ConfigTableBasic.V2Mode = true;
        if (args.ConfigTableXMLDumpFile.Visible())
            ConfigTableBasic.XMLDumpFile = args.ConfigTableXMLDumpFile;
    }
}

using KXFrameWork.ConfigTable.Inner;

namespace KXFrameWork.ConfigTable;

/// <summary>Sets the tables up as the program was started.</summary>
[KXInitOnBoot(1054)]
public static class ConfigTableConfigure
{
    [KXAutoInvokeMethod]
    public static void Do()
    {
        // A small program has nothing to say about it.
        if ((PSolo<ICTArgs>.One ?? The<ICTArgs>.May) is not { } args)
            return;
        if (args.EnableBeanDictRPCService)
        {
            var scan = ConfigTableHost.ScanService ?? throw new InvalidOperationException("程序编写错误：没有设置ConfigTableHost.ScanService");
            scan(typeof(BeanDictFacadeRuntimeV1));
            scan(typeof(BeanDictFacadeRuntime));
        }
        if (args.ConfigTableV2Mode)
            ConfigTableBasic.V2Mode = true;
        if (args.ConfigTableXMLDumpFile.Visible())
            ConfigTableBasic.XMLDumpFile = args.ConfigTableXMLDumpFile;
    }
}

using KXFrameWork.ConfigTable.Inner;

namespace KXFrameWork.ConfigTable;

/// <summary>What the tables need of libraries above them. The program sets it before it links them.</summary>
public static class ConfigTableHost
{
    /// <summary>Links what files of the program are read with.</summary>
    public static Action? LinkLibraries { get; set; }

    /// <summary>Lets others call the methods of a class.</summary>
    public static Action<Type>? ScanService { get; set; }

    /// <summary>Where files lie that somebody puts in place of shipped ones by hand.</summary>
    public static Func<string>? ManualHotPatchFolder { get; set; }
}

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

public sealed class ConfigTableExtern : IConfigTableService
{
    public string LoadPercent => ConfigTable.Instance.BeanHolderTrump is { } rows ? "{0:P1}".f(rows.LoadedPercent) : "NA";

    private static CTProtoBufTools CTProtoBufTools => ConfigTable.Context.PBTools;

    public string[] GetAllCENames(string srcFolder, string tempFolder, string abFolder, string ceValuesPre, bool nocreate) =>
        new SimpleBeanDictContext(ConfigTable.Context, srcFolder, tempFolder, abFolder, ceValuesPre, nocreate).AllCEABNames();

    public void SaveAnyListToNewVersionWithStrLib<T>(string file, List<T> list, EncodingType ec, string? strLibDumpFile) =>
        CTProtoBufTools.SaveAnyListToNewVersionWithStrLib(file, list, ec, strLibDumpFile);

    public void SaveAnyListToNewVersionWithStrLib<T>(Stream outStream, List<T> list, EncodingType ec, string? strLibDumpFile) =>
        CTProtoBufTools.SaveAnyListToNewVersionWithStrLib(outStream, list, ec, strLibDumpFile);

    public List<T> LoadListNewVerWithStrLibVerbose<T>(Stream stream, string? keyInternFile) =>
        CTProtoBufTools.LoadListNewVerWithStrLibVerbose<T>(stream, keyInternFile);

    public List<T> LoadListNewVerWithStrLibVerbose<T>(string file, string? keyInternFile) =>
        CTProtoBufTools.LoadListNewVerWithStrLibVerbose<T>(file, keyInternFile);

    public void GenDataInEditor(
        string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre, bool force) =>
        BeanDictFacadeTools.GenDataInEditor(
            ConfigTable.Context, regV2Folder, srcFolder, tempFolder, abFolder, ceValuesPre, force);

    public void GenDataByExtToolsV2(
        string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre, string toolV2Path, bool force) =>
        BeanDictFacadeTools.GenDataByExtToolsV2(
            ConfigTable.Context, regV2Folder, srcFolder, tempFolder, abFolder, ceValuesPre, toolV2Path, force);
}

/// <summary>A design project on a device: sources come from a tool, and the tables that are made take effect at once.</summary>
public sealed class BeanDictContextInDevice : SimpleBeanDictContext
{
    public static readonly IBeanDictContext Instance = new BeanDictContextInDevice();

    private BeanDictContextInDevice()
        : base(CT.Context, PlatformAware.InTemp("FakeConfigTableSrc"), PlatformAware.TempFolder!,
            (ConfigTableHost.ManualHotPatchFolder ?? throw new Exception("程序编写错误：没有设置[ManualHotPatchFolder]"))(),
            "", nocreate: false) => EnableSubBeanIndex = CT.EnableSubBeanIndex;
}

/// <summary>For tools that are connected to the running game.</summary>
[KXService("ConfigTable")]
public static class BeanDictFacadeRuntime
{
    /// <inheritdoc cref="BeanDictFacadeTools.GenDataFromXML_RPCVersion"/>
    [KXRPC]
    public static string GenDataFromXML_RPCVersion(string srcFolder, string tempFolder, string abFolder, bool force) =>
        BeanDictFacadeTools.GenDataFromXML_RPCVersion(ConfigTable.Context, srcFolder, tempFolder, abFolder, force);
}

/// <summary>Has nothing that could be called any more.</summary>
[KXService("ConfigTable")]
public static class BeanDictFacadeRuntimeV1;

namespace KXFrameWork.ConfigTable;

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

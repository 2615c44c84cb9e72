namespace KXFrameWork.Interface.IOC;

/// <summary>What other libraries ask of the tables without referring to them.</summary>
public interface IConfigTableService
{
    /// <summary>The names of all files that a design project ships.</summary>
    string[] GetAllCENames(string srcFolder, string tempFolder, string abFolder, string ceValuesPre, bool nocreate);

    /// <summary>Stores a list, and each text that it repeats once.</summary>
    /// <param name="strLibDumpFile">Gets these texts with their counts, for people.</param>
    void SaveAnyListToNewVersionWithStrLib<T>(string file, List<T> list, EncodingType ec, string? strLibDumpFile);

    /// <inheritdoc cref="SaveAnyListToNewVersionWithStrLib{T}(string, List{T}, EncodingType, string)"/>
    void SaveAnyListToNewVersionWithStrLib<T>(Stream outStream, List<T> list, EncodingType ec, string? strLibDumpFile);

    /// <param name="keyInternFile">Gets the repeated texts, a line each.</param>
    List<T> LoadListNewVerWithStrLibVerbose<T>(Stream stream, string? keyInternFile);

    /// <inheritdoc cref="LoadListNewVerWithStrLibVerbose{T}(Stream, string)"/>
    List<T> LoadListNewVerWithStrLibVerbose<T>(string file, string? keyInternFile);

    /// <summary>Makes the shipped files of a design project.</summary>
    void GenDataInEditor(string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre, bool force);

    /// <summary>With another program for the workbooks.</summary>
    /// <inheritdoc cref="GenDataInEditor"/>
    void GenDataByExtToolsV2(
        string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre, string toolV2Path, bool force);

    /// <summary>How much of the tables was asked for; "NA" when they are loaded whole.</summary>
    string LoadPercent { get; }
}

/// <summary>What the program is started with, as far as tables go.</summary>
public interface ICTArgs
{
    /// <summary>For packed files.</summary>
    string? DesKey { get; }

    /// <summary>Whether there are several bundles of tables, each with a tag.</summary>
    bool ConfigTableV2Mode { get; }

    string? ConfigTableXMLDumpFile { get; }

    /// <summary>Tools may have this program make its tables anew.</summary>
    bool EnableBeanDictRPCService { get; }
}

/// <summary>What a program may miss when it makes tables of its sources.</summary>
public interface IGenDataArgs
{
    bool IgnoreNonExistXMLFile { get; }
    bool IgnoreNonExistXLSFile { get; }
    bool NoExcelColWarn { get; }
}

/// <summary>Whether developers may put files of their own in place of shipped ones.</summary>
public interface IKnowManualHotPatch
{
    bool Enabled { get; }
}

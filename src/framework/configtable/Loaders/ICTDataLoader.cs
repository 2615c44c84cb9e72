using System.Security.Cryptography;
using KXFrameWork.ConfigTable;

namespace KXFrameWork.Interface.IOC;

/// <summary>
/// Where tables come from. Null means that there is no such file. Bytes come packed, as they lie in the file; streams come
/// unpacked.
/// </summary>
public interface ICTDataLoader : IFreeNewSingleton
{
    /// <summary>The old form: a dictionary of rows.</summary>
    byte[]? LoadConfigTableData();

    byte[]? LoadConfigTableDataListVer();

    /// <inheritdoc cref="LoadConfigTableData"/>
    Stream? LoadConfigTableDataAsStream();

    /// <param name="md5Hasher">Has seen the packed bytes of the list once the stream is read; always there with a patch.</param>
    /// <param name="fileLen">The size of the packed file.</param>
    Stream? LoadConfigTableDataAsStreamListVer(
        out Stream? patchStream, out IncrementalHash? md5Hasher, out long fileLen, out long patchFileLen);

    /// <summary>The program asks for streams, not for bytes.</summary>
    bool PreferStream { get; }

    // The files of one bundle of the content, by its tag, and those of mods.

    byte[]? LoadConfigTableDataV2(string? tag);
    byte[]? LoadConfigTableDataV2ListVer(string? tag);
    byte[]? LoadModConfigTableData(string modName, string? tag);
    byte[]? LoadModConfigTableDataListVer(string modName, string? tag);

    /// <summary>Fills the tables from the designers' XML files.</summary>
    void ResourceManagerLoadDesignModeDelegate(Dictionary<Type, Dictionary<string, BaseBean>> beanDict);

    /// <inheritdoc cref="ResourceManagerLoadDesignModeDelegate"/>
    void ResourceManagerLoadDesignModeDelegateV2(string? tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict);
}

/// <summary>
/// The packaged files of the program, or what a hot update has put in their place. Their keys begin with
/// "Assets/StreamingAssets/".
/// </summary>
public interface IBinaryResourceLoader
{
    bool IsAssetExistsInStreamingAssets(string assetKey);
    long AssetSize(string assetKey);
    byte[]? LoadBinary(string assetKey, bool errorLog);

    /// <summary>The content of a packed file.</summary>
    Stream? CreateStreamFromCEBinary(string resourceKey);

    /// <param name="md5Hasher">Has seen the packed bytes once the stream is disposed of.</param>
    /// <inheritdoc cref="CreateStreamFromCEBinary(string)"/>
    Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher);
}

public interface IModHelper
{
    /// <summary>Where the files of a mod are.</summary>
    /// <param name="streamed">They belong to the packaged files of the program.</param>
    string ABSDeployRoot(string modName, out bool streamed);
}

using System.Security.Cryptography;

namespace ConfigTables;

/// <summary>Has one packed file, or none.</summary>
internal sealed class FakeLoader : ICTDataLoader
{
    public Func<byte[]?> List { get; set; } = static () => null;
    public bool PreferStream { get; set; }

    public byte[]? LoadConfigTableDataListVer() => List();

    public Stream? LoadConfigTableDataAsStreamListVer(
        out Stream? patchStream, out IncrementalHash? md5Hasher, out long fileLen, out long patchFileLen)
    {
        (patchStream, md5Hasher, fileLen, patchFileLen) = (null, null, 0, 0);
        return List() is { } data ? new DeKXIconzipStream(new DeEasyDesStream(new MemoryStream(data))) : null;
    }

    public byte[]? LoadConfigTableData() => null;
    public Stream? LoadConfigTableDataAsStream() => null;
    public byte[]? LoadConfigTableDataV2(string? tag) => null;
    public byte[]? LoadConfigTableDataV2ListVer(string? tag) => null;
    public byte[]? LoadModConfigTableData(string modName, string? tag) => null;
    public byte[]? LoadModConfigTableDataListVer(string modName, string? tag) => null;
    public void ResourceManagerLoadDesignModeDelegate(Dictionary<Type, Dictionary<string, BaseBean>> beanDict) { }
    public void ResourceManagerLoadDesignModeDelegateV2(string? tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict) { }
}

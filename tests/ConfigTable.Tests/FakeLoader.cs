/*
 * Feeds the table loader from memory instead of from disk. Both list methods call List anew at
 * each load, so a test can swap the file, return null or throw between loads. Patch leaves only
 * through the stream method; the other load methods return null and the two design mode methods do
 * nothing.
 */
using System.Security.Cryptography;

namespace ConfigTables;

/// <summary>Has one packed file, or none.</summary>
internal sealed class FakeLoader : ICTDataLoader
{
    public Func<byte[]?> List { get; set; } = static () => null;
    public byte[]? Patch { get; set; }
    public bool PreferStream { get; set; }

    public byte[]? LoadConfigTableDataListVer() => List();

    public Stream? LoadConfigTableDataAsStreamListVer(
        out Stream? patchStream, out IncrementalHash? md5Hasher, out long fileLen, out long patchFileLen)
    {
        var data = List();
        patchStream = Patch is null ? null : new MemoryStream(Patch);
        md5Hasher = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        md5Hasher.AppendData(data ?? []);
        (fileLen, patchFileLen) = (data?.Length ?? 0, Patch?.Length ?? 0);
        // Undoes the packing from the outside in: decryption reads the stored bytes, inflation
        // reads its result. The hasher above got the bytes as packed.
        return data is null ? null : new DeKXIconzipStream(new DeEasyDesStream(new MemoryStream(data)));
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

/*
 * Builds the context that tests load tables with: a container that knows the row types and the
 * loader, and a Dorrin context over the assembly of the rows. Each call makes new ones, so no two
 * contexts share a container. FakeLoader serves packed bytes from memory, and LocalKey binds one
 * key for the whole process.
 */
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using ConfigTableTests.Rows;

namespace ConfigTableTests;

/// <summary>Tables of a test's own.</summary>
internal static class TestTables
{
    public static CTContext NewContext(IKnowCTProtobufTypes? types = null, ICTDataLoader? loader = null, bool enableSubBeanIndex = false)
    {
        var services = ContainerImpl.CreateContainer("test");
        services.Register(_ => types ?? RowTypes.Instance, ReuseScope.Container, null);
        // Given types that don't also implement this interface leave it to RowTypes, so a test may
        // supply the ordered list alone.
        services.Register(_ => types as IKnowBaseBeanTopTypes ?? RowTypes.Instance, ReuseScope.Container, null);
        services.Register(_ => loader, ReuseScope.Container, null);
        var dorrin = new DorrinContext("test");
        dorrin.AddAssemblies("test", typeof(HeroRow).Assembly);
        return new("test", services, dorrin, enableSubBeanIndex);
    }
}

/// <summary>Has one packed file, or none.</summary>
internal sealed class FakeLoader : ICTDataLoader
{
    /// <summary>
    /// Called at each load, so a test can change the data or throw in between.
    /// </summary>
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
        // The hash covers the bytes as packed; without a file it covers nothing.
        md5Hasher.AppendData(data ?? []);
        (fileLen, patchFileLen) = (data?.Length ?? 0, Patch?.Length ?? 0);
        // Decryption has to come before inflation, as packing encrypts last.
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

/// <summary>The key that shipped tables have in all tests.</summary>
internal sealed class LocalKey : IHasTDESLocalKey
{
    public string Key => "青岚谷";

    /// <summary>
    /// Runs when the assembly's module is initialized, before a test can ask for the key.
    /// </summary>
    [ModuleInitializer]
    internal static void Bind() => Solo<IHasTDESLocalKey>.Bind(new LocalKey());
}

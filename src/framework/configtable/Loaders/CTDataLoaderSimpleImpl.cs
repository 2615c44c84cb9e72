/*
 * Reads the packed tables from the paths that the bound design project names, without the
 * packaged-file loader. The project is resolved on first use and then kept. Byte loads return the
 * files as they lie on disk, while stream loads unpack them through PackedFile. The list stream
 * shares its choice of version with CTDataLoaderImpl through CTDataLoaderConfig.Choose. Loads of
 * mods and of XML are not implemented and throw.
 */
using System.Security.Cryptography;
using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Loads the tables that a design project has made, for tools.</summary>
public sealed class CTDataLoaderSimpleImpl(Func<CTContext> context) : ICTDataLoader
{
    /// <summary>
    /// Resolved late, so the loader can be created before the editor context is bound. Lazy keeps
    /// the exception too: if the first use comes before the binding, later uses throw the same one.
    /// </summary>
    private readonly Lazy<IBeanDictContext> project = new(() => context().BeanDictContextEditor.Value
        ?? throw new Exception("程序编写错误：没有绑定[{0}]".f0(nameof(IBeanDictContextEditor))));

    private static IKXLogger Logger => ConfigTableBasic.Logger;
    private IBeanDictContext Files => project.Value;

    public bool PreferStream => true;

    public byte[] LoadConfigTableData() => Files.CEValues.ReadAllBytes();
    public byte[] LoadConfigTableDataListVer() => Files.CEValuesListVer.ReadAllBytes();
    public Stream LoadConfigTableDataAsStream() => PackedFile.Open(Files.CEValues);

    public Stream? LoadConfigTableDataAsStreamListVer(
        out Stream? patchStream, out IncrementalHash? md5Hasher, out long fileLen, out long patchFileLen)
    {
        (patchStream, md5Hasher, fileLen, patchFileLen) = (null, null, 0, 0);
        var v2 = Files.CEValuesListVer;
        // UseV2IfExists has no effect here: V2 is taken only when no other version is there and
        // allowed.
        var chosen = CTDataLoaderConfig.Choose(
            v2, Files.CEValuesListVerV3, Files.CEValuesListVerV4, Files.CEValuesListVerV4Full, static file => file.ExistsAsFile());
        // Reached with a missing file only when Choose fell back to V2, which is why the log names
        // v2.
        if (!chosen.ExistsAsFile())
        {
            Logger.Info("{0} 不存在", v2);
            return null;
        }
        var patch = v2.ReplaceFileName(static name => name + "_patch");
        if (chosen == v2 && patch.ExistsAsFile())
        {
            Logger.Info("Reading [{0}]", patch);
            patchFileLen = new FileInfo(patch).Length;
            patchStream = PackedFile.Open(patch);
            // Must exist before the list is opened, since PackedFile.Open puts it into the stream
            // chain. It covers the list alone, not the patch; without a patch it stays null and
            // nothing is hashed.
            md5Hasher = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        }
        Logger.Info("Reading [{0}]", chosen);
        fileLen = new FileInfo(chosen).Length;
        return PackedFile.Open(chosen, md5Hasher);
    }

    public byte[] LoadConfigTableDataV2(string? tag) => Load(Files.CEValues, Files.CEValuesV2, tag);
    public byte[] LoadConfigTableDataV2ListVer(string? tag) => Load(Files.CEValuesListVer, Files.CEValuesV2ListVer, tag);

    public byte[] LoadModConfigTableData(string modName, string? tag) => throw new NotImplementedException();
    public byte[] LoadModConfigTableDataListVer(string modName, string? tag) => throw new NotImplementedException();

    public void ResourceManagerLoadDesignModeDelegate(Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        throw new NotImplementedException();

    public void ResourceManagerLoadDesignModeDelegateV2(string? tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        throw new NotImplementedException();

    /// <summary>
    /// A tag that fails Visible() gets the plain file, whereas CTDataLoaderImpl tests for null
    /// only.
    /// </summary>
    private static byte[] Load(string file, string fileOfTag, string? tag) => (tag.Visible() ? fileOfTag.f0(tag) : file).ReadAllBytes();
}

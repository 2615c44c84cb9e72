using System.Security.Cryptography;
using MLib.Files;

namespace KXFrameWork.ConfigTable.Inner;

// Every load ends with a status; what was wrong is in the log. An update puts its rows among those that are there, anything
// else takes their place.
public sealed partial class ConfigTableBasic
{
    /// <summary>The program has several bundles of tables, each with a tag.</summary>
    public static bool V2Mode { get; set; }

    /// <summary>The bundle that was loaded last.</summary>
    public static string? CurrentTag { get; private set; }

    public static string? XMLDumpFile { get; set; }

    /// <summary>How long the last load took to read its rows.</summary>
    public static double LastLoadSeconds { get; private set; }

    /// <param name="modName">Loads the tables of a mod. It counts in <see cref="V2Mode"/>.</param>
    public LoadStatus InitSync(string? modName, string? tag, bool update)
    {
        using (ExeTimer.GetEnd("CT.InitSync", DefaultLogger.Perf))
            return Find(modName, tag, update) is { } source ? Load(source, crypted: true, update, CreateTag(modName, tag)) : Status;
    }

    /// <summary>Finds the data at once, and reads it on another thread. Fails when there is none, or another load was first.</summary>
    /// <inheritdoc cref="InitSync"/>
    public void StartInitAsync(string? modName, string? tag, bool update)
    {
        var source = Find(modName, tag, update) ?? throw new Exception("上层程序编写错误，配置表目前不能初始化。");
        KXThreadPool.QueueAction("加载配置表", () => Load(source, crypted: true, update, CreateTag(modName, tag)));
    }

    /// <summary>Loads however often that was done before.</summary>
    /// <inheritdoc cref="InitSync"/>
    public LoadStatus ForceReSync(string? modName, string? tag, bool update)
    {
        using (RunTimeFrozenChecker.TempFrozen("ForceReSync"))
        {
            if (!update)
            {
                inited = false;
                Status = LoadStatus.NONE;
                Dispose();
            }
            return InitSync(modName, tag, update);
        }
    }

    // Packed ("crypted") as it is shipped, or clear.

    /// <param name="listVer">A list of rows; otherwise a dictionary, the old form.</param>
    public LoadStatus InitSyncCrypted(byte[] data, bool update, bool listVer, string? tag) =>
        Load(new(data, null, listVer), crypted: true, update, tag);

    /// <inheritdoc cref="InitSyncCrypted(byte[], bool, bool, string)"/>
    public LoadStatus InitSyncCrypted(Stream stream, bool update, bool listVer, string? tag) =>
        Load(() => Read(new(null, new DeKXIconzipStream(new DeEasyDesStream(stream)), listVer), tag), update, tag);

    /// <inheritdoc cref="InitSyncCrypted(byte[], bool, bool, string)"/>
    public LoadStatus InitSyncClear(byte[] data, bool update, bool listVer, string? tag) =>
        Load(new(data, null, listVer), crypted: false, update, tag);

    /// <inheritdoc cref="InitSyncCrypted(byte[], bool, bool, string)"/>
    public LoadStatus InitSyncClear(Stream stream, bool update, bool listVer, string? tag) =>
        Load(new(null, stream, listVer), crypted: false, update, tag);

    /// <summary>Fails when the rows can't be loaded.</summary>
    /// <inheritdoc cref="InitSyncCrypted(byte[], bool, bool, string)"/>
    public ConfigTableBasic LoadFromBytesCrypted(byte[] data, bool listVer, string? tag) =>
        Loaded(InitSyncCrypted(data, update: false, listVer, tag), "配置表加载失败 [{0}]:[{1}]", tag);

    /// <inheritdoc cref="LoadFromBytesCrypted"/>
    public ConfigTableBasic UpdateFromBytesCrypted(byte[] data, bool listVer, string? tag) =>
        Loaded(InitSyncCrypted(data, update: true, listVer, tag), "配置表加载失败 [{0}]:[{1}]", tag);

    /// <summary>Loads one XML file of rows; fails when that can't be done.</summary>
    public ConfigTableBasic LoadFromXML(string xmlPath) => LoadXML(xmlPath, update: false);

    /// <inheritdoc cref="LoadFromXML"/>
    public ConfigTableBasic UpdateFromXML(string xmlPath) => LoadXML(xmlPath, update: true);

    /// <summary>The only types of which mods bring rows, and none with a key that is there already; null for all, under any key.</summary>
    public IReadOnlyCollection<Type>? TypesOfMods { get; set; }

    /// <summary>Puts the packed rows of a mod among those that are there, except for what is <see cref="NotForModsAttribute"/>.</summary>
    public LoadStatus AddMod(byte[] data, string tag) => Load(new(data, null, IsListVer: true), crypted: true, update: true, tag, isMod: true);

    /// <summary>What the lines of a load are marked with.</summary>
    internal static string CreateTag(int seq, string contextName, string? modName, string? tag) =>
        "#{0}:{1}:{2}{3}".f(seq, contextName, modName ?? "内部", tag.Visible() ? ":" + tag : "");

    private ConfigTableBasic LoadXML(string xmlPath, bool update)
    {
        // The rows come as they are: stored, they could lose the marks of a hot fix.
        var result = Load(
            () =>
            {
                Dictionary<string, Dictionary<string, BaseBean>> rows = [];
                var files = new XMLBDLoader.BuildStatus();
                XMLBDLoader.DoOneFile(new SimpleXMLBDLoaderContext(Context), rows, xmlPath, files);
                Mini.ThrowIfTrue(files.fault > 0, "XML文件 [{0}] 无法加载", xmlPath);
                return BeanDictConverter.Convert(BeanDictConverter.Convert(rows));
            },
            update, xmlPath.NameWithoutExt());
        return Loaded(result, "从[{0}]加载失败: [{1}]", xmlPath);
    }

    private string CreateTag(string? modName, string? tag) => CreateTag(Seq, Name, modName, tag);

    private ConfigTableBasic Loaded(LoadStatus result, string failure, string? what) =>
        result == LoadStatus.OK ? this : throw new Exception(failure.f0(what, result));

    /// <summary>Null when there is no data, or when it isn't time for it.</summary>
    private TableSource? Find(string? modName, string? tag, bool update)
    {
        if (!update && (inited || Status != LoadStatus.NONE))
        {
            Logger.Warn("ResourceManager已经初始化完成，不能重入。[" + Name + "]");
            return null;
        }
        var watch = KXStopWatch.StartNew();
        var complexTag = CreateTag(modName, tag);
        Logger.Info("CT准备加载资源► [{0}]", complexTag);
        Status = LoadStatus.WORKING;
        CurrentTag = V2Mode ? tag : null;

        TableSource? source = null;
        Exception? problem = null;
        try
        {
            var loader = Context.CTDataLoader.Value ?? throw new Exception("程序编写错误：没有绑定[{0}]".f0(nameof(ICTDataLoader)));
            source = V2Mode ? FindBundle(loader, modName, tag) : loader.PreferStream ? FindStream(loader) : FindBytes(loader);
        }
        catch (Exception e)
        {
            problem = e;
        }
        if (source is not { IsEmpty: false })
        {
            Logger.Error(problem, "加载数据出错：空数据。");
            End(LoadStatus.NULL_DATA);
            return null;
        }
        Logger.Info("CT资源加载完成◄ [{0}] 耗时[{1}]", complexTag, watch.Elapsed.FormatTimeSpanShort());
        return source;
    }

    private static TableSource FindBundle(ICTDataLoader loader, string? modName, string? tag) =>
        (modName is null ? loader.LoadConfigTableDataV2ListVer(tag) : loader.LoadModConfigTableDataListVer(modName, tag)) is { } list
            ? new(list, null, IsListVer: true)
            : new(modName is null ? loader.LoadConfigTableDataV2(tag) : loader.LoadModConfigTableData(modName, tag), null, IsListVer: false);

    private static TableSource FindStream(ICTDataLoader loader) =>
        loader.LoadConfigTableDataAsStreamListVer(out var patch, out var hasher, out var fileLen, out var patchFileLen) is { } list
            ? new(null, list, IsListVer: true) { PatchStream = patch, Md5Hasher = hasher, FileLen = fileLen, PatchFileLen = patchFileLen }
            : new(null, loader.LoadConfigTableDataAsStream(), IsListVer: false);

    private static TableSource FindBytes(ICTDataLoader loader) => loader.LoadConfigTableDataListVer() is { } list
        ? new(list, null, IsListVer: true)
        : new(loader.LoadConfigTableData(), null, IsListVer: false);

    private LoadStatus Load(TableSource source, bool crypted, bool update, string? complexTag, bool isMod = false)
    {
        if (crypted && source.Data is not null)
        {
            if (Unpack(source.Data, complexTag) is not { } unpacked)
                return End(LoadStatus.UNPACK_ERROR);
            source = source with { Data = unpacked };
        }
        return Load(() => Read(source, complexTag), update, complexTag, isMod);
    }

    private LoadStatus Load(Func<IBeanHolder> read, bool update, string? complexTag, bool isMod = false)
    {
        Logger.Info("CT{0}开始► [{1}]", update ? "更新" : "复位", complexTag);
        if (update && values is not { SupportUpdate: true })
        {
            Logger.Error("CT[{0}] 当前项目配置的配置表模式不支持更新", complexTag);
            return End(LoadStatus.INITBIND_ERROR);
        }
        IBeanHolder loaded;
        try
        {
            CTProtoBufTools.AutoResetIf();
            LoadContext.I.EnableIndex = Context.EnableSubBeanIndex;
            LoadContext.I.Reset();
            loaded = read();
        }
        catch (Exception e)
        {
            Logger.Error(e, "CT[{0}] 反序列化配置表失败", complexTag);
            if (!update)
                Dispose();
            return End(LoadStatus.DESERILATION_ERROR);
        }
        return Bind(loaded, update, complexTag, isMod);
    }

    private static byte[]? Unpack(byte[] data, string? complexTag)
    {
        Exception? problem = null;
        try
        {
            if (KXPackToolEx.AutoDeFile(data) is { } unpacked)
                return unpacked;
        }
        catch (Exception e)
        {
            problem = e;
        }
        Logger.Error(problem, "CT[{0}] 解压解密数据出错。", complexTag);
        return null;
    }

    private IBeanHolder Read(TableSource source, string? complexTag)
    {
        var watch = KXStopWatch.StartNew();
        using Stream stream = source.Stream is null ? new MemoryStream(source.Data!) : new ReadAheadStream(source.Stream);
        var loaded = source.IsListVer
            ? CTProtoBufTools.LoadBeanHolder(stream)
            : BeanDictConverter.Convert(BeanDictConverter.Convert(CTProtoBufTools.DeserializeBeanDictVerbose(stream)));
        var size = stream.Position;
        var patchSize = source is { PatchStream: { } patch, IsListVer: true } ? ApplyPatch(patch) : 0;

        LastLoadSeconds = watch.Seconds;
        Logger.Info("{0:n3}秒 ({1})反序列化配置表耗时. 首发({2:N0}|{3:N0})/补丁({4:N0}|{5:N0}), {6}. ",
            LastLoadSeconds, source.Data is null ? "stream" : "byte[]", size, source.FileLen, patchSize, source.PatchFileLen,
            source.IsListVer ? "List版✓" : "Dict版✗");
        if (The<ICTProtobufBooster>.May is { } booster)
            Logger.Info("Bean加速器运行状况✓ {0}", booster.Usage);
        else
            Logger.Info("Bean加速器没有注册✗");
        return loaded;

        long ApplyPatch(Stream patchStream)
        {
            using (patchStream)
            using (var hasher = source.Md5Hasher ?? throw new Exception("程序编写错误：有补丁，没有原始文件的MD5"))
            {
                var changes = CTProtoBufTools.Deserialize<BeanDictPatch>(patchStream, null) ?? new();
                // Whatever is left of the packed file belongs to its digest.
                stream.Dispose();
                Patch(loaded, changes, complexTag ?? "", patchStream.Position, source.PatchFileLen, hasher.GetHashAndReset(), size, source.FileLen, Dorrin);
                return patchStream.Position;
            }
        }
    }
}

/// <summary>Where a load reads its rows: bytes or a stream.</summary>
internal sealed record TableSource(byte[]? Data, Stream? Stream, bool IsListVer)
{
    /// <summary>What has changed since the tables were shipped.</summary>
    public Stream? PatchStream { get; init; }

    /// <inheritdoc cref="ICTDataLoader.LoadConfigTableDataAsStreamListVer" path="/param[@name='md5Hasher']"/>
    public IncrementalHash? Md5Hasher { get; init; }

    public long FileLen { get; init; }
    public long PatchFileLen { get; init; }

    public bool IsEmpty => Data is null && Stream is null;
}

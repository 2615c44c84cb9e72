using System.Runtime.InteropServices;
using System.Xml;
using KXFrameWork.ConfigTable.Inner;
using KXFrameWork.XLS2XML;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Loads rows from the XML files of a folder. What was read from a file is kept beside, with the file's time, and spares
/// reading it the next time.
/// </summary>
public class XMLBDLoader(IXMLBDLoaderContext context) : IXMLBDLoader
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("XMLBDLoader");

    public IXMLBDLoaderContext Context => context;
    public virtual string[] XmlFiles => FilesOf(context.XmlPath);
    public virtual string XmlFilesSource => "*.xml";

    /// <summary>A failure leaves no rows.</summary>
    public virtual void LoadAll(Dictionary<string, Dictionary<string, BaseBean>> values, Action<string, float>? onProgress)
    {
        logger.Info("★ XML [{0}]", context.XmlPath);
        values.Clear();
        try
        {
            DoWork(context, values, XmlFiles, XmlFilesSource, onProgress);
            Complete(values);
        }
        catch (Exception e)
        {
            KXUtils.LogException(e);
            KXUtils.LogError("XMLBDLoader.LoadFromXMLInner出现异常，已经清空所有数据。");
            values.Clear();
            throw;
        }
    }

    /// <summary>Rows that hot fixes among the loaded ones may change, though they aren't loaded themselves.</summary>
    protected virtual Dictionary<string, Dictionary<string, BaseBean>> LoadOthers() => [];

    /// <summary>A hot fix whose row nobody has would become a row with hardly any values.</summary>
    private void Complete(Dictionary<string, Dictionary<string, BaseBean>> values)
    {
        Dictionary<string, Dictionary<string, BaseBean>>? others = null;
        foreach (var (type, rows) in values)
        {
            foreach (var lost in rows.Values.Where(static row => row.KXFrameWork_IsHotFix).ToList())
            {
                others ??= LoadOthers();
                if (others.GetValueOrDefault(type)?.GetValueOrDefault(lost.PK) is { KXFrameWork_IsHotFix: false } row)
                {
                    rows[lost.PK] = ConfigTableBasic.ApplyHotFix(row, lost);
                    continue;
                }
                logger.Warn("热更的行不存在，忽略：[{0}] [{1}]", type, lost.PK);
                rows.Remove(lost.PK);
            }
        }
    }

    /// <summary>Adds the rows of these files to others.</summary>
    /// <param name="source">Where the list of files comes from.</param>
    public static void DoWork(
        IXMLBDLoaderContext context, Dictionary<string, Dictionary<string, BaseBean>> values, IReadOnlyCollection<string> filelist,
        string source, Action<string, float>? onProgress)
    {
        using var timer = KXUtils.ExeTimer("XMLBDLoader.DoWork", logger);
        var status = new BuildStatus();
        var ignoreMissing = context.TheCTContext.GenDataArgs.Value?.IgnoreNonExistXMLFile ?? false;
        List<string> missing = [];
        var count = 0;
        foreach (var path in filelist)
        {
            if (ignoreMissing && !path.ExistsAsFile())
            {
                missing.Add(path);
                continue;
            }
            onProgress?.Invoke(path, ++count / (float)filelist.Count);
            DoOneFile(context, values, path, status);
        }
        if (missing.Count > 0)
            logger.Warn("加载XML文件：有{0}个文件不存在，忽略。详细列表：\r\n{1}", missing.Count, missing.JoinByCRLF());
        logger.SuccessIf(
            "XML冷加载完成：[{0}] 个类，[{1}]个Pojo. 缓存加载[{2}] 直接加载[{3}] 无法加载 [{4}] 路径[{5}] 来源[{6}]",
            values.Count, values.Values.Sum(static rows => rows.Count), status.skipped, status.build, status.fault,
            context.XmlPath.FromProjectRoot(), source);
    }

    /// <summary>Adds the rows of a file to others. May run for several files at once.</summary>
    public static void DoOneFile(
        IXMLBDLoaderContext context, Dictionary<string, Dictionary<string, BaseBean>> values, string file, BuildStatus? status)
    {
        var cache = context.UseXMLObj ? context.XMLObjPath.Sub(file.ShortName() + ".obj") : null;
        Dictionary<string, BaseBean>? beans = null;
        if (cache.ExistsAsFile() && cache.SameLastWriteTimeAs(file))
        {
            Mini.EatException(() => beans = context.TheCTContext.PBTools.DeserializeBeans(cache.ReadAllBytes()));
            status?.Skipped();
        }
        foreach (var bean in (beans ?? Read(context.TheCTContext, file, cache, status)).Values)
            AddBean2Values(values, bean);
    }

    /// <summary>Null, and lines in the log, when the XML is no such row.</summary>
    public static BaseBean? CreateBasePojo(CTContext? ctc, Type type, string xml)
    {
        var bean = ctc?.XMLDeser?.Invoke(xml, type) ?? KXCommonToolsShared.DeserializeXML(type, xml) as BaseBean;
        bean?.AfterLoadFromXml();
        return bean;
    }

    /// <summary>True when there was such a row. Rows replace others; those of a hot fix change them.</summary>
    public static bool AddBean2Values(Dictionary<string, Dictionary<string, BaseBean>> values, BaseBean bean) =>
        Add(values, bean.GetType().FullName!, bean);

    /// <inheritdoc cref="AddBean2Values(Dictionary{string, Dictionary{string, BaseBean}}, BaseBean)"/>
    public static bool AddBean2Values(Dictionary<Type, Dictionary<string, BaseBean>> values, BaseBean bean) =>
        Add(values, bean.GetType(), bean);

    /// <summary>Reads a file only to see whether it can be.</summary>
    public static void Test_DoOneFile(CTContext ctc, string file)
    {
        foreach (var node in Nodes(file))
            _ = Create(ctc, file, node);
    }

    internal static string[] FilesOf(string xmlPath) =>
        [.. xmlPath.GetTopFiles().Where(static file => file.Extension.Equals(".xml", StringComparison.OrdinalIgnoreCase)).Select(static file => file.FullName)];

    private static IEnumerable<XmlNode> Nodes(string file) => Utils.LoadXmlFile(file)["root"] is { } root
        ? root.Cast<XmlNode>()
        : throw new FormatException($"XML文件 [{file}] 的根节点不是root");

    private static Dictionary<string, BaseBean> Read(CTContext ctc, string file, string? cache, BuildStatus? status)
    {
        Dictionary<string, BaseBean> beans = [];
        if (XMLBDLoaderConfig.NoVerbose)
            logger.Debug("Loading [{0}]", file);
        else
            logger.Info("Loading [{0}]", file);
        try
        {
            foreach (var node in Nodes(file))
            {
                var bean = Create(ctc, file, node);
                if (bean.PK is null)
                    throw new FormatException($"策划或者程序编写错误，XML文件内容找不到PK：[{file.ShortName()}] [{node.OuterXml}]");
                if (!beans.TryAdd(bean.PK, bean))
                    throw new FormatException($"策划EXCEL编写错误：XML文件 [{file.ShortName()}] 中有重复的KEY: [{bean.PK}]");
            }
            // What marks a hot fix may be missing in stored rows.
            if (cache is not null && !beans.Values.Any(static bean => bean.KXFrameWork_IsHotFix))
            {
                ctc.PBTools.Serialize(beans, cache);
                file.Touch(cache);
            }
            status?.Built();
        }
        catch (KeyNotFoundException e)
        {
            status?.Failed();
            logger.Warn($"无法加载 [{file}] [{e.Message}]");
        }
        return beans;
    }

    private static BaseBean Create(CTContext ctc, string file, XmlNode node) =>
        CreateBasePojo(ctc, ctc.TheBeanNodeMap.Get(node.Name), node.OuterXml)
            ?? throw new FormatException($"策划或者程序错误：XML无法加载 [{file.ShortName()}] [{node.OuterXml}]");

    private static bool Add<TKey>(Dictionary<TKey, Dictionary<string, BaseBean>> values, TKey type, BaseBean bean) where TKey : notnull
    {
        lock (values)
        {
            ref var slot = ref CollectionsMarshal.GetValueRefOrAddDefault(values.GetOrAdd(type), bean.PK, out var known);
            slot = slot is null || slot.KXFrameWork_IsHotFix == bean.KXFrameWork_IsHotFix ? bean
                : bean.KXFrameWork_IsHotFix ? ConfigTableBasic.ApplyHotFix(slot, bean)
                : ConfigTableBasic.ApplyHotFix(bean, slot);
            return known;
        }
    }

    /// <summary>Counts files by how they were loaded.</summary>
    public sealed class BuildStatus
    {
        public int skipped;
        public int build;
        public int fault;

        internal void Skipped() => Interlocked.Increment(ref skipped);
        internal void Built() => Interlocked.Increment(ref build);
        internal void Failed() => Interlocked.Increment(ref fault);
    }
}

/// <summary>Loads all rows but those of other languages.</summary>
public sealed class MainXMLBDLoader(IXMLBDLoaderContext context) : XMLBDLoader(context)
{
    /// <summary>The folder of translated workbooks, as it stands in the names of their XML files.</summary>
    private const string Translated = "Localization_";

    public override string[] XmlFiles => Array.FindAll(
        base.XmlFiles, static file => Path.GetFileName(file) is var name && !name.StartsWith(Translated, StringComparison.Ordinal)
            && !name.Contains("_" + Translated, StringComparison.Ordinal));
}

/// <summary>Loads the rows of a bundle.</summary>
/// <inheritdoc cref="PartialXmlHelper"/>
public sealed class PartialXMLBDLoader(IBeanDictContext context, string valueBundleXmlFileShort) : XMLBDLoader(context)
{
    private readonly PartialXmlHelper files = new(context, valueBundleXmlFileShort);

    public override string[] XmlFiles => files.XmlFiles;
    public override string XmlFilesSource => files.XmlFilesSource;

    /// <summary>Translators write single texts; their language is shipped with whole rows.</summary>
    protected override Dictionary<string, Dictionary<string, BaseBean>> LoadOthers()
    {
        Dictionary<string, Dictionary<string, BaseBean>> rows = [];
        DoWork(Context, rows, new MainXMLBDLoader(Context).XmlFiles, "*.xml", null);
        return rows;
    }
}

/// <summary>Knows the XML files of a bundle, whose list may name them or their workbooks.</summary>
/// <param name="valueBundleXmlFileShort">The bundle's tag.</param>
public sealed class PartialXmlHelper(IBeanDictContext context, string valueBundleXmlFileShort) : IXMLFileList
{
    public IBeanDictContext Context => context;
    public string ValueBundleXmlFileShort => valueBundleXmlFileShort;

    public string[] XmlFiles
    {
        get
        {
            var index = new ConvertPairDict(context.ConvertPairFile).Xls2XmlDict;
            return [.. WorkInclude.Load(IncludeFile).Select(include => context.XmlPath.Sub(XmlOf(include.File ?? "")))];

            string XmlOf(string file) => file.Ext().Equals(".xml", StringComparison.OrdinalIgnoreCase) ? file
                : index.GetValueOrDefault(file)
                ?? throw new Exception($"索引文件 [{context.ConvertPairFile}] 中不存在数据包文件 [{valueBundleXmlFileShort}] 中的 [{file}].");
        }
    }

    public string XmlFilesSource => IncludeFile.FromProjectRoot();

    private string IncludeFile => context.ValueBundlePath.Sub(valueBundleXmlFileShort + ".xml");
}

public static class XMLBDLoaderConfig
{
    /// <summary>Only Debug lines tell which files are read.</summary>
    public static bool NoVerbose { get; set; } = KXRuntimeOptions.Has("ConfigTable_XMLBDLoaderNoVerbose", false);
}

using KXFrameWork.Component;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Brings the rows of changed XML files into tables that are in use, on the main thread. Rows that are gone from a file stay
/// until somebody empties the tables and resets the updater.
/// </summary>
public class XMLBDUpdater(IBeanDictContext context) : IXMLBDUpdater
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("XMLBDUpdater");

    private DateTime lastReloadTime = DateTime.MinValue;

    public IBeanDictContext Context => context;

    /// <summary>Counts resets after which everything had to be loaded again.</summary>
    public int BigVer { get; private set; }

    /// <summary>Counts updates.</summary>
    public int SmallVer { get; private set; }

    /// <summary>The next update brings everything.</summary>
    public bool Virgin => lastReloadTime == DateTime.MinValue;

    public virtual string[] XmlFiles => XMLBDLoader.FilesOf(context.XmlPath);
    public virtual string XmlFilesSource => "*.xml";

    public virtual IBeanDictWarmUpdater Reset()
    {
        if (BigVer + SmallVer != 0 || !Virgin)
        {
            BigVer++;
            lastReloadTime = DateTime.MinValue;
        }
        return this;
    }

    public virtual void UpdateChanged(Dictionary<Type, Dictionary<string, BaseBean>> values, Action<string, float>? onProgress)
    {
        Mini.ThrowIfFalse(PlatformAware.IsInMainThread, "XMLBDUpdater.UpdateChanged只能在主线程工作");
        var start = DateTime.UtcNow;
        var all = XmlFiles;
        var ignoreMissing = context.TheCTContext.GenDataArgs.Value?.IgnoreNonExistXMLFile ?? false;
        var changed = Array.FindAll(all, file => (!ignoreMissing || file.ExistsAsFile()) && file.LastWriteTimeUTC() > lastReloadTime);
        var folder = context.XmlPath.FromProjectRoot();
        logger.Info(
            "₪XMLBDUpdater.UpdateChanged: 需要更新[{0}]个(总{1}个). 目录[{2}], 来源[{3}]", changed.Length, all.Length, folder, XmlFilesSource);

        LoadContext.I.EnableIndex = context.EnableSubBeanIndex;
        LoadContext.I.Reset();
        Dictionary<string, Dictionary<string, BaseBean>> loaded = [];
        using (context.TheCTContext.RunTimeFrozenChecker.TempFrozen("从XML中加载Pojo"))
        {
            XMLBDLoader.DoWork(context, loaded, changed, XmlFilesSource, onProgress);
            ApplyOldHotFixes(loaded, all.Except(changed));
        }

        using (KXUtils.ExeTimerEnd("XMLBDUpdater.UpdateChanged.InitBindAllNew", logger))
        {
            var (modified, added) = (0, 0);
            Add(loaded.Values.SelectMany(static rows => rows.Values));
            foreach (var type in context.TheCTContext.TheBeanNodeMap.Types)
                foreach (var key in loaded.GetValueOrDefault(type.FullName!)?.Keys.AsEnumerable() ?? [])
                    values[type][key].InitBind();
            Add(LoadContext.I.Reset() ?? []);
            logger.Info(
                "₪▲▲▲▲▲▲▲▲▲▲▲  XML热补完成[V{6}.{7}]：修改[{0}]新增[{1}]个Pojo. 目录[{2}] 来源[{3}] 文件数[{4}/总{5}]",
                modified, added, folder, XmlFilesSource, changed.Length, all.Length, BigVer, SmallVer);
            SmallVer++;

            void Add(IEnumerable<BaseBean> rows)
            {
                foreach (var row in rows)
                    _ = XMLBDLoader.AddBean2Values(values, row) ? modified++ : added++;
            }
        }
        lastReloadTime = start;
    }

    /// <summary>The new rows have never heard of the hot fixes that the old ones got.</summary>
    private void ApplyOldHotFixes(Dictionary<string, Dictionary<string, BaseBean>> loaded, IEnumerable<string> unchanged)
    {
        var files = unchanged.Where(static file => file.ExistsAsFile() && File.ReadAllText(file).Contains("_KXFrameWork_Inner_HotFix=", StringComparison.Ordinal));
        Dictionary<string, Dictionary<string, BaseBean>> known = [];
        foreach (var file in files)
            XMLBDLoader.DoOneFile(context, known, file, null);
        foreach (var (type, rows) in known)
        {
            foreach (var fix in rows.Values.Where(row => row.KXFrameWork_IsHotFix && loaded.GetValueOrDefault(type)?.ContainsKey(row.PK) == true))
                XMLBDLoader.AddBean2Values(loaded, fix);
        }
    }
}

/// <summary>Brings the changed rows of a bundle. There is one for each tag, which remembers what it brought.</summary>
public sealed class PartialXMLBDUpdater : XMLBDUpdater
{
    private static readonly Dictionary<string, PartialXMLBDUpdater> ofTags = [];

    private readonly PartialXmlHelper files;

    private PartialXMLBDUpdater(IBeanDictContext context, string tag) : base(context) => files = new(context, tag);

    public override string[] XmlFiles => files.XmlFiles;
    public override string XmlFilesSource => files.XmlFilesSource;

    /// <param name="context">Counts for the first who asks for a tag.</param>
    public static PartialXMLBDUpdater Get(IBeanDictContext context, string tag)
    {
        lock (ofTags)
            return ofTags.TryGetValue(tag, out var updater) ? updater : ofTags[tag] = new(context, tag);
    }
}

/// <summary>Keeps the updater of the project that the editor works on.</summary>
public sealed class XMLBDUpdaterHolderEditor : AbsXMLBDUpdaterHolder<IBeanDictContextEditor>;

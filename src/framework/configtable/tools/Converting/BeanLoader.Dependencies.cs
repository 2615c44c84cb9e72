/*
 * Decides whether an XML file must be made again, by its sources and by marker files in the debug
 * folder that remember the times of the last build. GetDependencies lists the reg file and the
 * workbooks; XMLExpired compares each with the XML file's time and then with its marker. Touch
 * works on the same pair of file and marker as SameFileAsLastBuild, so a build has to call it for
 * the output and its sources, or the next check finds them changed.
 */
using KXFrameWork.XLS2XML.Analyze;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

public sealed partial class BeanLoader
{
    public enum DependencyType
    {
        REG = 0,
        XML = 1,
        XLS = 2,
    }

    private MyDependency Output => new(this, DependencyType.XML, _xmlFileInfo);

    /// <summary>What a reg file is converted from: itself, its workbook, and those that it refers to.</summary>
    public static List<string> GetDependenciesV0(string regFile, string xlsPath)
    {
        var beanDef = BeanDef.Load(regFile);
        return [regFile.FullPathG(), .. Workbooks(beanDef, xlsPath)];
    }

    public List<MyDependency> GetDependencies() =>
    [
        new(this, DependencyType.REG, _context.RegFile),
        .. Workbooks(_beanDef, _context.XlsPath).Select(file => new MyDependency(this, DependencyType.XLS, file)),
    ];

    public List<string> GetDebugFilesShort() =>
        [.. GetDependencies().Prepend(Output).Select(static dependency => dependency.GetDebugFileShort())];

    /// <summary>The XML file is missing, or something changed since it was written.</summary>
    public bool XMLExpired()
    {
        if (!_xmlFileInfo.ExistsAsFile())
            return true;
        // Without this option an XML file that someone edited still counts as current, as long as
        // it is newer than its sources.
        if (Options.UserModifiedAsExpired && !Output.SameFileAsLastBuild())
        {
            _context.Log("[{0}] 被其他程序修改过了，失效。", _xmlFileInfo.ShortName());
            return true;
        }
        var built = _xmlFileInfo.LastWriteTimeUTC();
        foreach (var dependency in GetDependencies())
        {
            // A missing source is an error and not a reason to convert, since converting would
            // need it.
            if (!dependency.DFile.ExistsAsFile())
                throw new FileNotFoundException($"文件不存在: [{dependency.DFile}]");
            // Equal times count as changed, since the order of two writes at the same time can't
            // be told.
            if (built <= dependency.DFile.LastWriteTimeUTC())
            {
                _context.Log("[{0}] 更新了。", dependency.DFile);
                return true;
            }
            // Finds what the comparison above can't: a source replaced by an older copy is still
            // older than the XML file, but its time is no longer the remembered one.
            if (!dependency.SameFileAsLastBuild())
            {
                _context.Log("[{0}] 和上次编译不同。", dependency.DFile);
                return true;
            }
        }
        return false;
    }

    /// <summary>
    /// The definition's own workbook comes first, then those in foreign keys; one that two members
    /// name is listed twice.
    /// </summary>
    private static IEnumerable<string> Workbooks(BeanDef beanDef, string xlsPath) => beanDef.members
        .Select(static member => RefTopBeanLoader.WorkbookOf(member.ForeignKey))
        .Where(static file => file is not null)
        .Prepend(beanDef.From?.Replace('\\', '/'))
        .Select(file => xlsPath.Sub(file ?? ""));

    /// <summary>The XML file, or a file that it is made from.</summary>
    public sealed class MyDependency(BeanLoader beanLoader, DependencyType type, string file)
    {
        public DependencyType DType => type;
        public string DFile => file;

        /// <summary>Remembers the file's time.</summary>
        public string GetDebugFile() => beanLoader._debugPath.Sub(GetDebugFileShort());

        /// <summary>
        /// For the output item.xml and the workbook sub/Item.xlsx this gives
        /// "item.xml-sub-item.xlsx.ts". The output's name in front keeps apart the markers of
        /// outputs that share a workbook, and ".reg" keeps a reg file's marker apart from that of
        /// an output with the same name.
        /// </summary>
        public string GetDebugFileShort()
        {
            var name = type switch
            {
                DependencyType.XLS => beanLoader._context.XlsPath.GetRelativePath(file),
                DependencyType.REG => file.ShortName().ToLowerInvariant().Replace(".xml", ".reg", StringComparison.Ordinal),
                _ => file.ShortName(),
            };
            return $"{beanLoader._xmlFileInfo.ShortName()}-{name}.ts".Replace('/', '-').Replace('\\', '-').ToLowerInvariant();
        }

        public bool SameFileAsLastBuild() => GetDebugFile().SameLastWriteTimeAs(file);
        public void Touch() => file.Touch(GetDebugFile());
    }
}

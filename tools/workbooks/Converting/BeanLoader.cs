using KXFrameWork.ConfigTable;
using KXFrameWork.XLS2XML.Analyze;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>
/// Turns a workbook into an XML bean file, as one reg file says, if that is out of date. What was read is remembered by
/// empty files with the times of the inputs: an input that changed counts as new even if it got older.
/// </summary>
public sealed class BeanLoader
{
    private readonly Context _context;
    private readonly BeanContext _BeanContext;
    private readonly BeanDef _beanDef;
    private readonly string _xmlPath;
    private readonly string _debugPath;
    private readonly string _xlsFileInfo;
    private readonly string _xmlFileInfo;
    private readonly Action<float, string>? _onProgress;

    /// <param name="xlsFile">The workbook, if it isn't the one that the reg file names.</param>
    /// <param name="warning">Gets a prefix and a message.</param>
    public BeanLoader(
        ConvertOptions options, string? xlsFile, string regFile, string xlsPath, string xmlPath,
        Action<string, string>? warning, Action<string, string>? log, Action<float, string>? onProgress)
    {
        Options = options;
        _onProgress = onProgress;
        _xmlPath = xmlPath.FullPathG();
        _context = new(options, regFile.FullPathG(), xlsPath.FullPathG(), warning, log);
        _beanDef = Load(_context.RegFile);
        if (xlsFile is not null)
            _beanDef.From = xlsFile;
        _xlsFileInfo = _context.XlsPath.Sub(Workbook);
        _xmlFileInfo = _xmlPath.Sub(_beanDef.To);
        _BeanContext = new(_xlsFileInfo);
        if (_BeanContext.IsHotFix)
            _context.Log("[{0}]使用了 [{1}] 作为删除标记", _xlsFileInfo.ShortName(), _BeanContext.ClearTag);
        _debugPath = GetDebugPath(_xmlPath).CreateDir();
    }

    public ConvertOptions Options { get; }

    private string Workbook => (_beanDef.From ?? "").Replace('\\', '/');

    /// <summary>Where the remembered times are.</summary>
    public static string GetDebugPath(string xmlPath) => xmlPath.Sub("_ts");

    /// <summary>Converts one reg file; see <see cref="Convert(HashSet{string}?, bool)"/>. Whatever fails, the exception names the reg file.</summary>
    public static bool Convert(
        ConvertOptions options, string? xlsFile, string regFile, string xlsPath, string xmlPath, bool force,
        HashSet<string>? debugFiles, Action<string, string>? warning, Action<string, string>? log, Action<float, string>? onProgress)
    {
        try
        {
            return new BeanLoader(options, xlsFile, regFile, xlsPath, xmlPath, warning, log, onProgress).Convert(debugFiles, force);
        }
        catch (Exception e)
        {
            throw new Exception($"转换异常[{regFile}]", e);
        }
    }

    /// <inheritdoc cref="Convert(ConvertOptions, string?, string, string, string, bool, HashSet{string}?, Action{string, string}?, Action{string, string}?, Action{float, string}?)"/>
    public static bool Convert(
        ConvertOptions options, string regFile, string xlsPath, string xmlPath, bool force, HashSet<string>? debugFiles,
        Action<string, string>? warning, Action<string, string>? log, Action<float, string>? onProgress) =>
        Convert(options, null, regFile, xlsPath, xmlPath, force, debugFiles, warning, log, onProgress);

    /// <summary>False when there was nothing to do. A failure leaves the old XML file.</summary>
    /// <param name="debugFileShorts">Gets the names of the files that remember times for this conversion.</param>
    public bool Convert(HashSet<string>? debugFileShorts, bool force)
    {
        debugFileShorts.SafeAddRange(GetDebugFilesShort());
        if (!_xlsFileInfo.ExistsAsFile())
        {
            if (!Options.IgnoreNonExistFile)
                throw new FileNotFoundException($"XLS文件不存在 [{_xlsFileInfo}] @[{_context.RegFile}]");
            _context.Warning("文件不存在: [{0}]", _xlsFileInfo);
            return false;
        }
        if (!force && !XMLExpired())
        {
            _onProgress?.Invoke(1, "结束，文件不需要更新。");
            _context.LogVerbose("Skipped.");
            return false;
        }

        _context.LogVerbose("Converting");
        _onProgress?.Invoke(0.3f, "正在加载Excel文件...");
        var tables = ExcelTool.LoadDataFromExcel(Options, _context.XlsPath, Workbook, message => _context.Warning(message));
        _onProgress?.Invoke(0.8f, "开始生成Bean...");
        if (LoadBeansFromDataSet(tables, _beanDef) is not { } beans)
        {
            _onProgress?.Invoke(1, "没有Bean可以生成，结束。");
            throw new BeanLoaderException(_context.RegFile.ShortName(), "Excel里面没有数据。");
        }
        if (_BeanContext.IsHotFix)
            foreach (var bean in beans)
                bean.CreateHotFixFields(_BeanContext);
        if (Options.RowTypes is { } rowTypes)
            Check(beans, rowTypes);

        _onProgress?.Invoke(0.9f, "Bean生成结束，开始存储XML。");
        if (_xmlFileInfo.ExistsAsFile())
            _context.Log("Deleting Target XML: [{0}]。", _xmlFileInfo.ShortName());
        Bean.SaveMultiAsXMLFile(beans, _xmlFileInfo);
        Output.Touch();
        foreach (var dependency in GetDependencies())
            dependency.Touch();
        _context.Log("[{0}] 生成成功。", _xmlFileInfo.ShortName());
        _onProgress?.Invoke(1, "生成成功。");
        return true;
    }

    private static BeanDef Load(string regFile)
    {
        try
        {
            return BeanDef.Load(regFile);
        }
        catch (Exception e)
        {
            throw new BeanLoaderException(regFile.ShortName(), (e.InnerException ?? e).Message, e);
        }
    }

    private void Check(List<Bean> beans, BeanNodeMap rowTypes)
    {
        var check = new RowCheck(rowTypes);
        var problems = check.Run(beans);
        foreach (var member in check.Unknown)
            _context.Warning("行类型没有成员 [{0}]", member);
        if (problems is not null)
            throw new BeanLoaderException(_context.RegFile.ShortName(), "这些地方要改：\n" + problems);
    }

    /// <summary>The beans of the first sheet and of those called "main_…"; null if there is no such sheet.</summary>
    public List<Bean>? LoadBeansFromDataSet(SheetTableSet tables, BeanDef beanDef)
    {
        _context.RefTopBeanLoader.LoadRefTopBeansToCache(tables, beanDef, _BeanContext);
        var main = tables.Tables.Where(static table => table.Name == "main" || table.Name.StartsWithIgnoreCase("main_")).ToList();
        return main.Count == 0
            ? null
            :
            [
                .. from table in main
                   from row in table.Rows
                   let bean = _context.TopBeanLoader.CreateTopBean(row, beanDef, _BeanContext, parent: null)
                   where bean is not null
                   select bean,
            ];
    }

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
        if (Options.UserModifiedAsExpired && !Output.SameFileAsLastBuild())
        {
            _context.Log("[{0}] 被其他程序修改过了，失效。", _xmlFileInfo.ShortName());
            return true;
        }
        var built = _xmlFileInfo.LastWriteTimeUTC();
        foreach (var dependency in GetDependencies())
        {
            if (!dependency.DFile.ExistsAsFile())
                throw new FileNotFoundException($"文件不存在: [{dependency.DFile}]");
            if (built <= dependency.DFile.LastWriteTimeUTC())
            {
                _context.Log("[{0}] 更新了。", dependency.DFile);
                return true;
            }
            if (!dependency.SameFileAsLastBuild())
            {
                _context.Log("[{0}] 和上次编译不同。", dependency.DFile);
                return true;
            }
        }
        return false;
    }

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

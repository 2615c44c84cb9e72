using KXFrameWork.ConfigTable.Inner;
using KXFrameWork.XLS2XML;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Brings changed workbooks and XML files into a running game.</summary>
/// <typeparam name="T">Has to be <see cref="IBeanDictContext"/>.</typeparam>
public sealed class BeanDictFacadeToolsV1<T>(
    Func<T?> bdContextFac, Func<XMLBDUpdater> updaterFac, Func<ConfigTableBasic> configTableBasicFac,
    Func<IKnowManualHotPatch?> knowManualHotPatchFac) where T : class, IBeanDictContext
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BDFacade");

    private T Context => bdContextFac()
        ?? throw new Mini.KXNullReferenceException("框架配置错误，没有注册" + typeof(T).GetSourceName());

    /// <inheritdoc cref="UploadXMLAndUpdateConfigTableV1"/>
    /// <remarks>For other threads. Says what went wrong if something did.</remarks>
    public string UploadXMLAndUpdateConfigTableV1MainThread(
        Dictionary<string, string> xmlDict, ref long _XMLLastUpdate, long lastUpdate, bool force, bool createCEValue)
    {
        var stamp = _XMLLastUpdate;
        var result = BeanDictFacadeTools.OnMainThread(
            () => UploadXMLAndUpdateConfigTableV1(xmlDict, ref stamp, lastUpdate, force, createCEValue));
        _XMLLastUpdate = stamp;
        return result;
    }

    /// <summary>Takes XML files from a tool. "success", or why not.</summary>
    /// <param name="xmlDict">The files by their names.</param>
    /// <param name="_XMLLastUpdate">Becomes <paramref name="lastUpdate"/>, the tool's own time.</param>
    /// <param name="createCEValue">Also makes shipped files of them.</param>
    public string UploadXMLAndUpdateConfigTableV1(
        Dictionary<string, string> xmlDict, ref long _XMLLastUpdate, long lastUpdate, bool force, bool createCEValue)
    {
        Mini.Assert("MW程序编写错误", typeof(T) == typeof(IBeanDictContext));
        if (createCEValue)
        {
            var manual = knowManualHotPatchFac();
            Mini.ThrowNullIf(manual, "MW编程错误， BeanDictFacadeRuntimeConfig.ManualHotPatchEnabled没有设置");
            if (!manual.Enabled)
                return "手工热更没有打开，需要在项目配置目录添加 hotpatch_manual";
        }
        var folder = Context.XmlPath;
        if (xmlDict.Keys.FirstOrDefault(name => !IsPlainName(folder, name)) is { } stranger)
            return $"拒绝：[{stranger}] 不是文件名";
        foreach (var (name, text) in xmlDict)
            folder.Sub(name).WriteAllText(text);
        UpdateConfigTableFromXML(force, createCEValue);
        _XMLLastUpdate = lastUpdate;
        return "success";
    }

    /// <summary>With another program for the workbooks.</summary>
    public void UpdateConfigTableFromXls(string projectFolder, string toolV1Path, bool force, bool createCEValue)
    {
        Mini.ThrowNullIf(toolV1Path, "MW编程错误, UpdateConfigTableFromXls(toolV1Path)");
        logger.Info("开始调用外部工具将EXCEL>XML: [{0}] [{1}]", toolV1Path, projectFolder);
        BeanDictFacadeTools.RunTool(toolV1Path, projectFolder, force, projectFolder);
        UpdateConfigTableFromXML(force, createCEValue);
    }

    public void UpdateConfigTableFromXls(string projectFolder, bool force, bool createCEValue)
    {
        Solo<IConvertorHelperV1>.CheckAndThrow("框架配置错误，没有注册{0}");
        Solo<IConvertorHelperV1>.One!.Do(logger, projectFolder, Context.XmlPath, force, null);
        UpdateConfigTableFromXML(force, createCEValue);
    }

    /// <param name="force">Brings all rows, in place of those that are there.</param>
    public void UpdateConfigTableFromXML(bool force, bool createCEValue)
    {
        if (createCEValue)
            BeanDictFacadeTools.GenDataFromXML(Context, force);
        var updater = updaterFac();
        if (force)
            updater.Reset();
        var tables = configTableBasicFac();
        if (updater.Virgin)
        {
            logger.Info("₪◎◎◎◎◎◎◎◎ 当前配置表数据被全部清理 ◎◎◎◎◎◎◎◎");
            tables.VisitValues(static values => values.Values.ForEachG(static rows => rows.Clear()));
        }
        using (ProgressBarAutoHide.Get(0))
            tables.VisitValues(values =>
                updater.UpdateChanged(values, static (file, progress) => KXProgressBar.Display("加载XML", file, progress)));
    }

    private static bool IsPlainName(string folder, string name) =>
        name.Visible() && name is not ("." or "..") && !name.AsSpan().ContainsAny('/', '\\')
        && folder.Sub(name).GetDir() == folder.FullPathG().RemoveDirEndTag();
}

/// <summary>A game on a device that waits for a developer's calls.</summary>
public interface IRunningGame
{
    /// <summary>Fails when the game can't be reached.</summary>
    T Call<T>(string methodName, params object?[] args);
}

namespace KXFrameWork.ConfigTable.Inner;

public sealed partial class ConfigTableBasic
{
    /// <summary>Binds the rows that were read, and lets everybody have them.</summary>
    private LoadStatus Bind(IBeanHolder loaded, bool update, string? complexTag)
    {
        bool isBound;
        // Whoever hears that the load has ended reads at once, so the tables are open by then.
        using (RunTimeFrozenChecker.TempFrozen("InitSync"))
            try
            {
                isBound = update ? Update(loaded, complexTag) : Replace(loaded, complexTag);
            }
            catch (Exception e)
            {
                Logger.Fatal(e, "CT[{0}] InitBind其他异常。", complexTag);
                isBound = false;
            }
        return End(isBound ? LoadStatus.OK : LoadStatus.INITBIND_ERROR);
    }

    private bool Replace(IBeanHolder loaded, string? complexTag)
    {
        var watch = KXStopWatch.StartNew();
        var (total, hotFixes) = (loaded.AllCount, new List<BaseBean>());
        if (loaded.NewBeanDict is { } tables && !BindAll(tables, hotFixes, complexTag))
            return false;

        // Only an update has rows that a hot fix can change.
        foreach (var bean in hotFixes)
            loaded.TryRemove(bean.GetType(), bean.PK);
        values = loaded;
        var (tag, time) = (complexTag ?? "Default", watch.Elapsed.FormatTimeSpanShort());
        if (hotFixes.Count == 0)
            Logger.Success("CT复位完成◄ [{0}] [{1}种-{2}个] InitBind耗时[{3}]", tag, loaded.TypeCount, total, time);
        else
            Logger.Success("CT复位完成◄ [{0}] [{1}种-{2}个] 有效[{3}] 无效HotFix[{4}] InitBind耗时[{5}]",
                tag, loaded.TypeCount, total, total - hotFixes.Count, hotFixes.Count, time);
        return true;
    }

    private bool Update(IBeanHolder loaded, string? complexTag) =>
        throw new NotSupportedException("当前项目配置的配置表模式不支持更新");

    /// <summary>False when a row refuses.</summary>
    private bool BindAll(Dictionary<Type, Dictionary<string, BaseBean>> tables, List<BaseBean> hotFixes, string? complexTag)
    {
        foreach (var rows in tables.Values)
            foreach (var bean in rows.Values)
            {
                if (bean.KXFrameWork_IsHotFix)
                    hotFixes.Add(bean);
                else if (!TryInitBind(bean, complexTag))
                    return false;
            }
        // Rows within rows are found by their keys from now on.
        foreach (var bean in LoadContext.I.Reset() ?? [])
            tables.GetOrAdd(bean.GetType())[bean.PK] = bean;
        return true;
    }

    private bool TryInitBind(BaseBean bean, string? complexTag)
    {
        if (ConfigTableBaicConfig.SkipInitBindDevOnly)
            return true;
        try
        {
            bean.InitBind();
            return true;
        }
        catch (Exception e)
        {
            Logger.Fatal(e, "CT[{0}] InitBind异常", complexTag);
            Logger.Fatal(bean.ToXMLG());
            return false;
        }
    }
}

/*
 * Turns rows that were just read into the tables in use. A reset binds the new holder's rows and
 * then swaps it in for the old one; an update binds the new rows first and then merges them into
 * the dictionaries that stay in use. Rows marked as hot fixes aren't bound themselves, since they
 * only serve to change a row that is there already. A row that refuses, or an exception on the
 * way, ends the load with INITBIND_ERROR.
 */
namespace KXFrameWork.ConfigTable.Inner;

public sealed partial class ConfigTableBasic
{
    /// <summary>Binds the rows that were read, and lets everybody have them.</summary>
    private LoadStatus Bind(IBeanHolder loaded, bool update, string? complexTag, bool isMod)
    {
        bool isBound;
        // Whoever hears that the load has ended reads at once, so the tables are open by then.
        using (RunTimeFrozenChecker.TempFrozen("InitSync"))
            try
            {
                isBound = update ? Update(loaded, complexTag, isMod) : Replace(loaded, complexTag);
            }
            catch (Exception e)
            {
                Logger.Fatal(e, "CT[{0}] InitBind其他异常。", complexTag);
                isBound = false;
            }
        // After a successful reset this holder is the one in use, so it is closed only on failure.
        if (!isBound)
            loaded.Dispose();
        return End(isBound ? LoadStatus.OK : LoadStatus.INITBIND_ERROR);
    }

    private bool Replace(IBeanHolder loaded, string? complexTag)
    {
        var watch = KXStopWatch.StartNew();
        // Counted before binding, so hot fixes are in the total and the rows within rows that
        // BindAll adds aren't. With 100 rows and 3 hot fixes the log says 97 valid, 3 invalid.
        var (total, hotFixes) = (loaded.AllCount, new List<BaseBean>());
        if (loaded.NewBeanDict is { } tables && !BindAll(tables, hotFixes, complexTag))
            return false;

        // Only an update has rows that a hot fix can change.
        foreach (var bean in hotFixes)
            loaded.TryRemove(bean.GetType(), bean.PK);
        // Its rows stay with those who have them.
        (values as BeanHolderTrump)?.Dispose();
        // A refused row returns earlier and leaves the former holder in place.
        values = loaded;
        var (tag, time) = (complexTag ?? "Default", watch.Elapsed.FormatTimeSpanShort());
        if (hotFixes.Count == 0)
            Logger.Success("CT复位完成◄ [{0}] [{1}种-{2}个] InitBind耗时[{3}]", tag, loaded.TypeCount, total, time);
        else
            Logger.Success("CT复位完成◄ [{0}] [{1}种-{2}个] 有效[{3}] 无效HotFix[{4}] InitBind耗时[{5}]",
                tag, loaded.TypeCount, total, total - hotFixes.Count, hotFixes.Count, time);
        return true;
    }

    private bool Update(IBeanHolder loaded, string? complexTag, bool isMod)
    {
        var watch = KXStopWatch.StartNew();
        // The merge works on both dictionaries directly, so neither side may make its rows on
        // demand. Bind turns the exception into INITBIND_ERROR.
        if (values is not { SupportUpdate: true, NewBeanDict: { } current } || loaded is not { SupportUpdate: true, NewBeanDict: { } tables })
            throw new NotSupportedException("当前项目配置的配置表模式不支持更新");
        var (typeCount, total) = (loaded.TypeCount, loaded.AllCount);
        // Comes before anything in use is touched, so a refusal here changes no current table. The
        // list of hot fixes isn't kept because Combine looks at each row's mark again.
        if (!BindAll(tables, [], complexTag))
            return false;
        // Has to precede Combine, which would otherwise have replaced the current rows already.
        if (isMod)
            Withhold(current, tables);
        if (!Combine(current, tables, out var replaced, out var added, out var hotFixed, out var notHotFixed, complexTag))
            return false;
        Logger.Success("CT更新完成◄ [{0}] [{1}种-{2}个] 新增[{3}], 覆盖[{4}], 热更[{5}], 无效热更[{6}] InitBind耗时[{7}]",
            complexTag ?? "Default", typeCount, total, added, replaced, hotFixed, notHotFixed, watch.Elapsed.FormatTimeSpanShort());
        return true;
    }

    /// <summary>Takes out of a mod's rows what isn't for mods.</summary>
    private void Withhold(Dictionary<Type, Dictionary<string, BaseBean>> current, Dictionary<Type, Dictionary<string, BaseBean>> mod)
    {
        // The mark counts only on the type itself, not on its base. ToList ends the search before
        // the dictionary changes.
        foreach (var type in mod.Keys.Where(type => type.IsDefined(typeof(NotForModsAttribute), inherit: false) || TypesOfMods?.Contains(type) == false).ToList())
            mod.Remove(type);
        // With keys 1 and 2 in use and 2 and 3 in the mod, only 3 stays. Such a mod can therefore
        // neither replace nor hot fix a row.
        if (TypesOfMods is not null)
            foreach (var (type, rows) in mod)
                foreach (var key in rows.Keys.Where(key => current.GetValueOrDefault(type)?.ContainsKey(key) == true).ToList())
                    rows.Remove(key);
        // Marked public fields take the value of the current row with the same key. Without one
        // they get null, which reflection stores as the default in a field of a value type.
        foreach (var (type, rows) in mod)
            foreach (var member in type.GetFields().Where(static member => member.IsDefined(typeof(NotForModsAttribute), inherit: false)))
                foreach (var (key, row) in rows)
                    member.SetValue(row, current.GetValueOrDefault(type)?.GetValueOrDefault(key) is { } own ? member.GetValue(own) : null);
    }

    /// <summary>Puts rows among those in use. False when one that a hot fix changed refuses, which ends it.</summary>
    private bool Combine(
        Dictionary<Type, Dictionary<string, BaseBean>> current, Dictionary<Type, Dictionary<string, BaseBean>> loaded,
        out int replaced, out int added, out int hotFixed, out int notHotFixed, string? complexTag)
    {
        replaced = added = hotFixed = notHotFixed = 0;
        foreach (var (type, beans) in loaded)
        {
            // A type that is new to the tables gets an empty dictionary here.
            var rows = current.GetOrAdd(type);
            foreach (var (key, bean) in beans)
            {
                var isKnown = rows.TryGetValue(key, out var row);
                if (!bean.KXFrameWork_IsHotFix)
                {
                    rows[key] = bean;
                    _ = isKnown ? replaced++ : added++;
                }
                else if (!isKnown)
                {
                    // Counted and logged, but the load goes on and can still end well.
                    notHotFixed++;
                    Logger.Warn("CT[{0}] Bean[{1}][{2}]之前并不存在，无法被热更。", complexTag, type, key);
                }
                else if (TryInitBind(ApplyHotFix(row!, bean), complexTag))
                    hotFixed++;
                else
                    return false;
            }
        }
        return true;
    }

    /// <summary>False when a row refuses.</summary>
    private bool BindAll(Dictionary<Type, Dictionary<string, BaseBean>> tables, List<BaseBean> hotFixes, string? complexTag)
    {
        // Rows within rows are added after both loops, since a dictionary can't grow while it is
        // enumerated. They replace a row of the same type and key.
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
        // Skipped rows count as bound, so the load still succeeds.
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

namespace KXFrameWork.ConfigTable.Inner;

// Designers see their XML files in the running game. This happens on the main thread.
public sealed partial class ConfigTableBasic
{
    private Dictionary<Type, Dictionary<string, BaseBean>>? Tables => values?.NewBeanDict;

    /// <summary>Takes all rows from the XML files.</summary>
    public void LoadDesignMode()
    {
        using (RunTimeFrozenChecker.TempFrozen(nameof(LoadDesignMode)))
        {
            CurrentTag = null;
            DesignLoader.ResourceManagerLoadDesignModeDelegate(NewTables());
        }
        End(LoadStatus.OK);
    }

    /// <summary>Takes the rows of a bundle, if the program has bundles.</summary>
    public void LoadDesignModeV2(string? tag, bool update)
    {
        if (!V2Mode)
        {
            LoadDesignMode();
            return;
        }
        using (RunTimeFrozenChecker.TempFrozen(nameof(LoadDesignModeV2)))
        {
            var watch = KXStopWatch.StartNew();
            var word = update ? "更新" : "复位";
            Logger.Info("CTXML{0}开始►  [{1}]", word, tag);
            var tables = update ? Checked(nameof(LoadDesignModeV2)) : NewTables();
            DesignLoader.ResourceManagerLoadDesignModeDelegateV2(tag, tables);
            Logger.Info("CTXML{0}完成►  [{1}] 耗时[{2}]", word, tag, watch.Elapsed.FormatTimeSpanShort());
            CurrentTag = tag;
        }
        End(LoadStatus.OK);
    }

    /// <summary>Takes the rows of the files that changed since.</summary>
    public void UpdateDesignModeV2(string tag)
    {
        var tables = Checked(nameof(UpdateDesignModeV2));
        using (RunTimeFrozenChecker.TempFrozen(nameof(UpdateDesignModeV2)))
        {
            var watch = KXStopWatch.StartNew();
            Logger.Info("CTXML热补开始► [{0}]", tag);
            var project = Context.BeanDictContextEditor.Value ?? throw new Exception("程序编写错误：没有绑定[{0}]".f0(nameof(IBeanDictContextEditor)));
            using (ProgressBarAutoHide.Get(0))
                PartialXMLBDUpdater.Get(project, tag).UpdateChanged(
                    tables, static (file, progress) => KXProgressBar.Display("正在加载XML", file, progress));
            Logger.Info("CTXML热补完成◄ [{0}] 耗时[{1}]", tag, watch.Elapsed.FormatTimeSpanShort());
        }
    }

    /// <summary>Lets somebody see all rows. Fails when there are none, or when they are made only on demand.</summary>
    public void VisitValues(Action<Dictionary<Type, Dictionary<string, BaseBean>>> visitor) => visitor(Checked(nameof(VisitValues)));

    /// <summary>Writes all rows for people.</summary>
    public void DumpToXML(string file) => VisitValues(tables =>
    {
        using var shop = BeanDictWorkShop.Wrap(Context, tables);
        shop.SortSaveTXT(file, xmlOrHex: true);
    });

    private ICTDataLoader DesignLoader =>
        Context.CTDataLoader.Value ?? throw new Exception("程序编写错误：没有绑定[{0}]".f0(nameof(ICTDataLoader)));

    private Dictionary<Type, Dictionary<string, BaseBean>> NewTables()
    {
        var tables = new Dictionary<Type, Dictionary<string, BaseBean>>();
        values = new DefaultBeanHolderImpl(tables);
        return tables;
    }

    private Dictionary<Type, Dictionary<string, BaseBean>> Checked(string caller) =>
        Tables ?? throw new Exception("当前项目配置表适配错误。" + caller);
}

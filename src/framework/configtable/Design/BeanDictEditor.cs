using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>The rows of a project: loads them from wherever they are, and writes what people look into.</summary>
public sealed class BeanDictEditor : BeanDictWorkShop
{
    private BeanDictEditor(IBeanDictContext context) : base(context.TheCTContext) => Context = context;

    public IBeanDictContext Context { get; }

    public static BeanDictEditor Create(IBeanDictContext context) => new(context);

    /// <param name="beanDict">Kept, not copied.</param>
    public static BeanDictEditor Wrap(IBeanDictContext context, Dictionary<string, Dictionary<string, BaseBean>> beanDict) =>
        new(context) { _values = beanDict };

    public static string GetXMLPath(IBeanDictContext context, string mainName) => context.InDebug(mainName + "_Xml.txt");
    public static string GetBinPath(IBeanDictContext context, string mainName) => context.InDebug(mainName + "_bin.bin");
    public static string GetSortedBinPath(IBeanDictContext context, string mainName) => context.InDebug(mainName + "_bin_sorted.bin");

    public BeanDictEditor Load(byte[] data)
    {
        _values = CTProtoBufTools.DeserializeBeanDict(data, null);
        return this;
    }

    public BeanDictEditor Load(string binFile) => Load(binFile.ReadAllBytes());

    /// <summary>From a V2 list that isn't packed.</summary>
    public BeanDictEditor LoadListVer(string binFile)
    {
        _values = BeanDictConverter.Convert2BD(CTProtoBufTools.DeserializeBeanList(binFile.ReadAllBytes()));
        return this;
    }

    public BeanDictEditor Load(IBeanDictColdLoader loader, Action<string, float>? onProgress)
    {
        loader.LoadAll(_values, onProgress);
        return this;
    }

    /// <summary>Writes the chosen files and a summary to the debug folder, and shows how far it is.</summary>
    /// <param name="begin">Where the progress bar stands now, and at the end.</param>
    public BeanDictEditor Save5Verbose(
        IBeanDictContext context, string title, string mainName, float begin, float end,
        bool saveBin, bool saveSortedBin, bool saveHex, bool saveXML)
    {
        Step("SaveBin", saveBin, 0, () => SaveBin(GetBinPath(context, mainName)));
        Step("SaveSortedBin", saveSortedBin, 1, () => SaveSortedBin(GetSortedBinPath(context, mainName)));
        Step("SortSaveTXT-HEX", saveHex, 2, () => SortSaveTXT(context.InDebug(mainName + "_HEX.txt"), xmlOrHex: false));
        Step("SortSaveTXT-XML", saveXML, 3, () => SortSaveTXT(GetXMLPath(context, mainName), xmlOrHex: true));
        Step("SortSaveTXT-SUM", true, 4, () => SortSaveSummary(context.InDebug(mainName + "_sum.txt")));
        KXProgressBar.Display(title, "BeanDictWorkShop.Save5Verbose结束", end);
        return this;

        void Step(string name, bool wanted, int number, Action save)
        {
            if (!wanted)
                return;
            name = "BeanDictWorkShop." + name;
            KXProgressBar.Display(title, name, begin + (end - begin) * number / 5);
            using (KXUtils.ExeTimer(name))
                save();
        }
    }

    /// <summary>Writes what is in a values file for people. A null path leaves that file out.</summary>
    public static void LoadAndConvertToTxt(IBeanDictContext context, string src, string? txtDst, string? sumFile, string? hexDst)
    {
        using var editor = Create(context);
        editor.Load(src).SortSaveTXT(txtDst, xmlOrHex: true).SortSaveTXT(hexDst, xmlOrHex: false).SortSaveSummary(sumFile);
    }

    public static void LoadAndConvertVerbose(IBeanDictContext context, string title, string mainName) =>
        LoadAndConvertVerbose(context, title, GetBinPath(context, mainName), mainName + "_converted");

    /// <summary>Writes what is in a values file, and in the V2 list beside it: the two files should hold the same.</summary>
    public static void LoadAndConvertVerbose(IBeanDictContext context, string title, string src, string dstMainName)
    {
        using var editor = Create(context);
        KXProgressBar.Display(title, "BeanDictWorkShop.Load", 0.1f);
        using (KXUtils.ExeTimer("BeanDictWorkShop.Load"))
            editor.Load(src);
        Save(dstMainName);
        var listVer = src.GetDir().Sub("listver_" + src.ShortName());
        if (!listVer.ExistsAsFile())
            return;
        using (KXUtils.ExeTimer("BeanDictWorkShop.LoadListVer"))
            editor.LoadListVer(listVer);
        Save(dstMainName + "_listver_");

        void Save(string mainName) => editor.Save5Verbose(context, title, mainName, 0.3f, 1, false, false, false, saveXML: true);
    }
}

using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Bundles are parts of the rows that are shipped in files of their own; each has a tag.</summary>
public static class BeanDictContextExtensions
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BeanDict");

    public static List<string> ValueBundleTags(string valueBundlePath) =>
        [.. valueBundlePath.GetXMLFilesTopOnly().Select(static file => file.NameWithoutExt()).Where(static tag => !tag.StartsWithIgnoreCase("INDEX"))];

    public static List<string> ValueBundleTags(this IBeanDictContext context) => ValueBundleTags(context.ValueBundlePath);

    /// <summary>The names of all shipped files.</summary>
    public static string[] AllCEABNames(this IBeanDictContext context) => !context.ValueBundlePath.ExistsAsFolder()
        ? []
        :
        [
            .. context.ValueBundleTags().SelectMany(tag => (string[])[context.CEValuesV2.f(tag), context.CEValuesV2ListVer.f(tag)])
                .Append(context.CEValues).Append(context.CEValuesListVer).Select(static file => file.ShortName()),
        ];

    /// <summary>Deletes the files of bundles that are gone. A folder without an index is no project: nothing is deleted.</summary>
    public static void ClearWasteValues(this IBeanDictContext context)
    {
        if (!context.ConvertPairFile.ExistsAsFile())
            return;
        var tags = context.ValueBundleTags();
        Clear(context.ValuesFile, "values_*.bytes", context.ValuesFileV2);
        Clear(context.CEValues, context.CEValuesPre + "kxframework_cevalues_*.bytes", context.CEValuesV2);

        void Clear(string beside, string pattern, string ofTag)
        {
            var valid = tags.Select(tag => ofTag.f(tag).ShortName()).ToHashSet();
            DeleteWaste(beside.GetDir().GetTopFiles(pattern).Where(file => !valid.Contains(file.Name)));
        }
    }

    internal static void DeleteWaste(IEnumerable<FileInfo> files)
    {
        foreach (var file in files)
        {
            logger.Warn("删除无效文件 [{0}]", file.FullName);
            file.Delete();
        }
    }
}

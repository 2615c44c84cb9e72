using MLib.Files;

namespace KXFrameWork.ConfigTable;

public static class ValueLoadHelper
{
    public static byte[] LoadConfigTableData(IBeanDictContext context) => context.CEValues.ReadAllBytes();
    public static byte[] LoadConfigTableDataV2(IBeanDictContext context, string tag) => context.CEValuesV2.f(tag).ReadAllBytes();

    /// <summary>Loads all rows of a bundle from XML, in place of those that are there.</summary>
    public static void ResourceManagerLoadDesignModeDelegateV2(
        IBeanDictContext context, string tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict)
    {
        beanDict.Clear();
        PartialXMLBDUpdater.Get(context, tag).Reset().UpdateChanged(beanDict, null);
    }
}

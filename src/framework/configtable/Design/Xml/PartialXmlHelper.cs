using KXFrameWork.XLS2XML;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Knows the XML files of a bundle, whose list may name them or their workbooks.</summary>
/// <param name="valueBundleXmlFileShort">The bundle's tag.</param>
public sealed class PartialXmlHelper(IBeanDictContext context, string valueBundleXmlFileShort) : IXMLFileList
{
    public IBeanDictContext Context => context;
    public string ValueBundleXmlFileShort => valueBundleXmlFileShort;

    public string[] XmlFiles
    {
        get
        {
            var index = new ConvertPairDict(context.ConvertPairFile).Xls2XmlDict;
            return [.. WorkInclude.Load(IncludeFile).Select(include => context.XmlPath.Sub(XmlOf(include.File ?? "")))];

            string XmlOf(string file) => file.Ext().Equals(".xml", StringComparison.OrdinalIgnoreCase) ? file
                : index.GetValueOrDefault(file)
                ?? throw new Exception($"索引文件 [{context.ConvertPairFile}] 中不存在数据包文件 [{valueBundleXmlFileShort}] 中的 [{file}].");
        }
    }

    public string XmlFilesSource => IncludeFile.FromProjectRoot();

    private string IncludeFile => context.ValueBundlePath.Sub(valueBundleXmlFileShort + ".xml");
}

/*
 * Tells the base loader which XML files to read by handing both questions to one PartialXmlHelper,
 * made from the same context as the base.
 */
namespace KXFrameWork.ConfigTable;

/// <summary>Loads the rows of a bundle.</summary>
/// <inheritdoc cref="PartialXmlHelper"/>
public sealed class PartialXMLBDLoader(IBeanDictContext context, string valueBundleXmlFileShort) : XMLBDLoader(context)
{
    private readonly PartialXmlHelper files = new(context, valueBundleXmlFileShort);

    public override string[] XmlFiles => files.XmlFiles;
    public override string XmlFilesSource => files.XmlFilesSource;
}
